#pragma once

#include <set>

#include "liveops/awards/records/AwardModels.h"
#include "ui/windows/templates/ToastController.h"

namespace vellicor::awards {

class AwardsManager;

// Tells the player, at most once in a showing, that pictures of the tabs in sight can't be loaded.
class AwardsToastController : public Object {
public:
    static constexpr float ShownSeconds = 5;

    AwardsToastController(Ref<AwardsManager> awardManager, Ref<ui::ToastController> toastController)
        : _awardManager(std::move(awardManager)), _toastController(std::move(toastController)) {}

    // These choose whose failures count.
    void SetAwardType(AwardType type) { _awardTypes = {type}; }
    void AddAwardType(AwardType type) { _awardTypes.insert(type); }
    void RemoveAwardType(AwardType type) { _awardTypes.erase(type); }

    void OnShowScreen();
    void OnHideScreen(bool animated);
    void OnUnloadScreen();
    void OnOrientationChanged();
    void Subscribe();  // a failure that came earlier is shown now
    void Unsubscribe();

private:
    void OnAwardLoadFail(AwardType type, uint32_t awardId);
    void Show();
    void Hide(bool animated);
    void OnToastClick();

    Ref<AwardsManager> _awardManager;
    Ref<ui::ToastController> _toastController;
    std::set<AwardType> _awardTypes;
    Tween::Pointer _tween;  // the automatic hide
    bool _isSubscribed = false;
    bool _isRequested = false;
};

}  // namespace vellicor::awards
