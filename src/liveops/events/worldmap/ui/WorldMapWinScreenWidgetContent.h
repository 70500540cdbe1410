/*
 * Declares the win screen card, its three visible looks and the data that it is built from. The
 * data carries the state and the click action, so the card itself decides neither. Describe binds
 * the nodes by name, and the shared data pointer then feeds the subscriptions, the texts and the
 * height.
 */
#pragma once

#include "engine/ui/Button.h"
#include "liveops/events/kit/ui/EventCardContent.h"
#include "ui/controls/FillBar.h"

namespace vellicor::worldmap {

// None stands for no card: OnInit drops data that carries it.
enum class WorldMapWidgetState { None, Promo, InProgress, Completed };

struct WorldMapWinScreenWidgetContentData : events::EventCardContentData {
    using EventCardContentData::EventCardContentData;

    // Has to be set by whoever makes the data, since the default counts as no data at all.
    WorldMapWidgetState State = WorldMapWidgetState::None;
    Action OnClick;
};

// The world map's card on the win screen: an invitation, the flights and tickets so far, or the cup of a won map. A tap
// anywhere on it opens the map.
class WorldMapWinScreenWidgetContent : public events::EventCardContent {
public:
    // The strings are the names under which the fields are described, so renaming one also affects
    // the data that uses it.
    static void Describe(auto& fields) {
        using Self = WorldMapWinScreenWidgetContent;
        fields.template Class<Self, EventCardContent>();
        fields("button", &Self::_button);
        fields("promoRoot", &Self::_promoRoot);
        fields("promoTitle", &Self::_promoTitle);
        fields("promoText", &Self::_promoText);
        fields("promoHeight", &Self::_promoHeight);
        fields("glassRoot", &Self::_glassRoot);
        fields("glassTitle", &Self::_glassTitle);
        fields("glassText", &Self::_glassText);
        fields("glassHeight", &Self::_glassHeight);
        fields("cityIcon", &Self::_cityIcon);
        fields("cupIcon", &Self::_cupIcon);
        fields("progress", &Self::_progress);
    }

    bool OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override { _button->Clicked.RemoveAll(this); }
    void ShowLogic() override;
    void HideLogic() override;

private:
    void UpdateState(events::KitEvent& event) override;
    // Reads _data without a test, so it needs a card whose OnInit has kept its data. Only the
    // invitation uses the promo height.
    float MeasureFace() override { return _data->State == WorldMapWidgetState::Promo ? _promoHeight : _glassHeight; }
    // Subscribed only while _data is set, which is why it can be dereferenced here.
    void OnTicketsChanged() { UpdateState(*_data->Ev); }

    Ref<Button> _button;
    Ref<Node> _promoRoot, _glassRoot, _cityIcon, _cupIcon;
    Ref<Text> _promoTitle, _promoText, _glassTitle, _glassText;
    Ref<ui::FillBar> _progress;
    // Defaults that the described fields promoHeight and glassHeight can replace.
    float _promoHeight = 72, _glassHeight = 66;

    std::shared_ptr<WorldMapWinScreenWidgetContentData> _data;
};

}  // namespace vellicor::worldmap
