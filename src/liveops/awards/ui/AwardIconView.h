#pragma once

#include "liveops/awards/AwardPictures.h"
#include "liveops/awards/ui/AwardIconLayout.h"
#include "liveops/awards/ui/AwardSkeleton.h"

namespace vellicor::awards {

class AwardsManager;

// Shows one award's thumbnail, and placeholders until it has arrived. It gives back every picture that it is given.
class AwardIconView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardIconView, Component>();
        fields("skeletons", &AwardIconView::_skeletons);
    }

    // The view adopts the data's layout. The award may be null.
    void SetData(const AwardIconData& iconData, const AbstractAwardModel* award = nullptr);
    // The same for a view that is reused: it exchanges its layout for one from the pool.
    void SetPooledData(const AbstractAwardModel& award, float height);
    void SetSize(float height);
    void Deactivate();

    AwardIconLayout* ActiveView() const { return _activeView.Get(); }
    bool HasPicture() const { return _picture != nullptr; }

    Event<> OnSpriteSet;

    void OnDestroyed() override { ReleaseGraphic(); }

private:
    AwardsManager& Manager();
    void RequestPicture(AwardType type);
    void SetSprite(const AwardPictures::Picture& picture);
    void ReleaseGraphic();

    Ref<SkeletonsController> _skeletons;

    Ref<AwardsManager> _manager;
    uint32_t _awardId = 0;
    Ref<AwardIconLayout> _activeView;
    AwardPictures::Picture _picture;
    std::optional<Vec2> _defaultSize;
};

}  // namespace vellicor::awards
