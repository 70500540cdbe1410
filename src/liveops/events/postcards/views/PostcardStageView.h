#pragma once

#include "engine/ui/GridLayout.h"
#include "liveops/events/kit/stages/StageEvent.h"
#include "liveops/events/postcards/views/IPostcardLeaderboardAnimationController.h"
#include "liveops/events/postcards/views/PostcardLevelView.h"
#include "liveops/events/postcards/views/PostcardStageCounter.h"
#include "liveops/events/postcards/views/Shine.h"

namespace vellicor::postcards {

// What all cards of a screen are made with.
struct CardContext {
    std::shared_ptr<events::StageEvent> Ev;
    std::shared_ptr<Template> StageView, LevelView;
    AnimationSettings Animations;
    PostcardLevelView::ClickHandler OnLevelClick;
    Action OnMissClick;                                                              // on a card, beside its cells
    std::shared_ptr<events::IPostcardLeaderboardAnimationController> HostAnimation;  // may be null
};

// One stage ("postcards/card"): the back of a postcard, its picture under a square grid of cells, or the picture alone.
// It keeps its look until it is told otherwise; only its cells follow the purchases.
class PostcardStageView : public Component {
public:
    enum class StageState { Locked, Playing, Complete };
    using Cells = std::vector<Ref<PostcardLevelView>>;
    struct Affordable {
        Cells Levels;
        bool CoversRest = true;  // no open level of the card is left out
    };

    static void Describe(auto& fields) {
        using Self = PostcardStageView;
        fields.template Class<Self, Component>();
        fields("winAnimationRoot", &Self::_winAnimationRoot);
        fields("locked", &Self::_cardLocked);
        fields("unlocked", &Self::_cardUnlocked);
        fields("background", &Self::_background);
        fields("picture", &Self::_levelImage);
        fields("grid", &Self::_gridLayout);
        fields("counter", &Self::Counter);
        fields("group", &Self::_canvasGroup);
        fields("missClick", &Self::_missClickButton);
        fields("glow", &Self::_glowImage);
        fields("shadow", &Self::_shadowImage);
        fields("shine", &Self::_shine);
        fields("shineFades", &Self::_shineFades);
        fields("countsInKeyMode", &Self::_countsInKeyMode);
        fields("currentStaysPlayable", &Self::_currentStaysPlayable);
    }

    Ref<PostcardStageCounter> Counter;

    // A stage after the current one is playable too, unless an earlier card has a level to select already.
    void Initialize(CardContext context, uint32_t stageNumber, bool alreadySelected);
    void ConfigureStagePlayable();  // does nothing to a card that is playable
    void Resize();                  // fits the cells to the card's size

    StageState State() const { return _state; }
    const Cells& LevelViews() const { return _levelViews; }
    int Columns() const;
    PostcardLevelView* GetNextLevelView() const;  // the first one that is not complete, or null
    Affordable GetLevelsToComplete(uint32_t keys) const;

    void SetUpAlpha(bool isShow);
    // The card rises, shines and springs back. The callback comes as it begins to spring.
    void StartWinAnimation(Action onAnimationFinished);

    // ---- The game's own animation of a finished postcard ----
    void SetupAnimation(bool isShow);
    void StartAnimation();
    void StopAnimation();

    void OnDisabled() override { StopAnimation(); }
    void OnDestroyed() override;

private:
    void ShowLook(StageState state, const events::StageLevels& levels);
    void ShowHoles();  // the picture through those beside an uncovered part
    events::PostcardAnimationData AnimationData() const;
    void AddGlow(float start, float end);
    void AddShine(float start, float end);

    Ref<Rectangle> _winAnimationRoot;
    Ref<Node> _cardLocked, _cardUnlocked;
    Ref<Image> _background, _levelImage;  // the shape of the first bounds the shine
    Ref<GridLayout> _gridLayout;
    Ref<CanvasGroup> _canvasGroup;
    Ref<Button> _missClickButton;         // may be null
    Ref<Image> _glowImage, _shadowImage;  // may be null
    Shine::Style _shine{.Reach = 0.75f, .Alpha = 0.85f};
    bool _shineFades = true;
    bool _countsInKeyMode = true;
    bool _currentStaysPlayable = false;  // even when all of its levels are complete

    CardContext _context;
    uint32_t _stage = 0;
    StageState _state = StageState::Locked;
    Cells _levelViews;
    Tween::Pointer _tween;
    Sequence::Pointer _winSequence;
};

}  // namespace vellicor::postcards
