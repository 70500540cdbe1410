#pragma once

#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "liveops/goals/rewards/TodaysGoalsRewards.h"

namespace vellicor::goals {

struct TodaysGoalsRewardPopupPageData {
    InGameRewardItem RewardItem;
    bool CanBeMultipliedByProject = false;
    Ref<Rectangle> CounterPivot;  // where a page of the host's may put its wallet
    int Multiplier = 1;
    TodaysGoalsRewardPopupPageSettings PageSettings;
    bool WasAllMultiplied = false, WasMultiplied = false;
};

// The page of one item in the reward popup. A host may derive pages of its own.
class TodaysGoalsRewardPageBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<TodaysGoalsRewardPageBase, Component>(); }

    void Initialize(TodaysGoalsRewardPopupPageData data);
    void UpdateMultipliedState(bool wasAllMultiplied, bool wasMultiplied);

    const InGameRewardItem& RewardItem() const { return Data.RewardItem; }
    bool CanBeMultipliedByProject() const { return Data.CanBeMultipliedByProject; }
    bool CanBeMultiplied() const { return Data.CanBeMultipliedByProject && Data.RewardItem.IsMultiplied; }

    virtual void PlayStartAnimation(Action onFinish) { Call(onFinish); }
    virtual void PlayClaimAnimation(Action onFinish) { Call(onFinish); }
    virtual void BeforePageChanging() {}

protected:
    virtual void OnInit() {}
    virtual void UpdateCountWithMultipliers() {}

    TodaysGoalsRewardPopupPageData Data;
};

// A part of a page that moves to where its target stands. The two have the same parent.
class TodaysGoalsAnimatedObject : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsAnimatedObject, Component>();
        fields("target", &TodaysGoalsAnimatedObject::Target);
    }

    Sequence::Pointer MoveToTarget(float seconds);  // in position, scale and rotation

    Ref<Node> Target;
};

// A gift box opens, and the item rises out of it among twinkling confetti.
class TodaysGoalsRewardPageDefault : public TodaysGoalsRewardPageBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsRewardPageDefault, TodaysGoalsRewardPageBase>();
        fields("itemImage", &TodaysGoalsRewardPageDefault::_itemImage);
        fields("flyingItemImage", &TodaysGoalsRewardPageDefault::_flyingItemImage);
        fields("countText", &TodaysGoalsRewardPageDefault::_countText);
        fields("particles", &TodaysGoalsRewardPageDefault::_particles);
        fields("boxCover", &TodaysGoalsRewardPageDefault::_boxCover);
        fields("itemsCircle", &TodaysGoalsRewardPageDefault::_itemsCircle);
        fields("boxCoverShadow", &TodaysGoalsRewardPageDefault::_boxCoverShadow);
        fields("itemsCircleBackground", &TodaysGoalsRewardPageDefault::_itemsCircleBackground);
        fields("itemsCounter", &TodaysGoalsRewardPageDefault::_itemsCounter);
    }

    void PlayStartAnimation(Action onFinish) override;
    void PlayClaimAnimation(Action onFinish) override;
    void BeforePageChanging() override;

protected:
    virtual Tween::Pointer GetItemsFlightAnimation() { return nullptr; }

private:
    void OnInit() override;
    void UpdateCountWithMultipliers() override;
    void StartParticleLoop();
    void StopSequences();

    Ref<Image> _itemImage, _flyingItemImage;
    Ref<Text> _countText;
    std::vector<Ref<TodaysGoalsAnimatedObject>> _particles;  // their order chooses their loops
    Ref<TodaysGoalsAnimatedObject> _boxCover, _itemsCircle;
    Ref<Node> _boxCoverShadow, _itemsCircleBackground, _itemsCounter;

    std::vector<Tween::Pointer> _sequences;
};

}  // namespace vellicor::goals
