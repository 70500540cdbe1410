#pragma once

#include "ui/cards/UnlockableContent.h"

namespace vellicor::ui::cards {

// Advertises an event in which the player has no progress yet ("cards/PromoContent"): a picture on a background, a
// title and a short text. While the event is locked, the locked state stands in for the texts.
class JexoPromoWidgetContent : public UnlockableContent {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoPromoWidgetContent, UnlockableContent>();
        fields("layout", &JexoPromoWidgetContent::Layout);
        fields("title", &JexoPromoWidgetContent::Title);
        fields("text", &JexoPromoWidgetContent::Text);
        fields("art", &JexoPromoWidgetContent::Art);
    }

    ContentLayoutSettings Layout;
    Ref<engine::Text> Title, Text;
    PromoArt Art;

    bool OnInit(std::shared_ptr<JexoAbstractWidgetContentData> data) override;
    void OnUnload() override;
    void OnResized() override;

protected:
    float MeasureFace() override;

private:
    std::shared_ptr<JexoPromoWidgetContentData> _data;
    float _width = 0;  // at the last measuring
};

}  // namespace vellicor::ui::cards
