#pragma once

#include "engine/ui/ScrollView.h"
#include "liveops/events/kit/ui/EventCountdown.h"
#include "liveops/events/ui/EventUiSettings.h"
#include "liveops/events/worldmap/screen/WorldMapEventScreenItemView.h"
#include "ui/controls/FillBar.h"
#include "ui/controls/ScreenCover.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::worldmap {

class WorldMapEvent;

// The map: a header with the time, the tickets and the flights so far, over a list with a row for each point. Its
// fixed texts find their keys in the template.
class WorldMapEventScreenView : public ui::AbstractWindowView, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        using Self = WorldMapEventScreenView;
        fields.template Class<Self, AbstractWindowView>();
        fields("backButton", &Self::_backButton);
        fields("shopButton", &Self::_shopButton);
        fields("tickets", &Self::_tickets);
        fields("progressValueText", &Self::_progressValueText);
        fields("progressSlider", &Self::_progressSlider);
        fields("timer", &Self::_timer);
        fields("item", &Self::_itemPrefab);
        fields("bottomSpace", &Self::_bottomSpace);
        fields("scroll", &Self::_scroll);
        fields("fade", &Self::_fade);
        fields("layout", &Self::_layout);
    }

    void Initialize(std::shared_ptr<WorldMapEvent> event, events::SortingOverride sorting);
    void ShowProgress();  // the tickets, the flights and each point's status, as they are now

    struct Taps {
        Action Back, Shop;
        WorldMapEventScreenItemView::ClickHandler Point;
    };
    void OnSubscribe(Taps taps);

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;

private:
    void OnUnsubscribe() override;
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;
    void CreateItems();
    void UpdateLayout();
    void ScrollToStart();

    Ref<Button> _backButton, _shopButton;
    Ref<ui::TextPill> _tickets;
    Ref<Text> _progressValueText;
    Ref<ui::FillBar> _progressSlider;
    Ref<events::EventCountdown> _timer;
    std::shared_ptr<Template> _itemPrefab;
    Ref<Node> _bottomSpace;  // stays behind the last row
    Ref<ScrollView> _scroll;
    Ref<ui::ScreenCover> _fade;
    Ref<WorldMapEventScreenLayoutController> _layout;

    std::shared_ptr<WorldMapEvent> _event;
    std::vector<Ref<WorldMapEventScreenItemView>> _items;
    std::string _startLevelId;  // the map opens around this point: where the player comes back from, or goes next
};

}  // namespace vellicor::worldmap
