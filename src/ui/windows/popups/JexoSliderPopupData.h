#pragma once

#include <any>
#include <optional>
#include <vector>

#include "engine/assets/Template.h"
#include "ui/windows/core/IWindowController.h"

namespace vellicor::ui {

enum class JexoSliderPopupMode : int32_t { ContentTemplatePlusText = 0 };

// The spaces within the slider popup, in canvas units.
struct JexoSliderPopupLayoutSettings {
    float SelfMaxSize = 327;            // the greatest width
    float SelfMinOuterSideOffset = 16;  // least margin on each side of the screen
    float TopOffset = 32;
    float TitleMinSize = 28;  // height
    float TitleToContentSpace = 32;
    float DownOffsetWithPaginator = 134;
    float DownOffsetWithoutPaginator = 106;
};

struct JexoSliderPageData {
    static void Describe(auto& fields) {
        fields.template Class<JexoSliderPageData>();
        fields("keyText", &JexoSliderPageData::KeyText);
        fields("contentTemplate", &JexoSliderPageData::ContentTemplate);
    }

    std::string KeyText;
    std::shared_ptr<Template> ContentTemplate;  // a JexoSliderPageContentBase, such as "ui/slider/picture"
    std::any ContentData = {};                  // for its Configure
};

// The page template for each mode.
class JexoSliderPageVcVariantsScriptable : public Asset {
public:
    struct JexoSliderPageVcVariant {
        static void Describe(auto& fields) {
            fields.template Class<JexoSliderPageVcVariant>();
            fields("mode", &JexoSliderPageVcVariant::Mode);
            fields("template", &JexoSliderPageVcVariant::Template);
        }
        JexoSliderPopupMode Mode{};
        std::shared_ptr<engine::Template> Template;  // a JexoSliderPageVcBase
    };

    static void Describe(auto& fields) {
        fields.template Class<JexoSliderPageVcVariantsScriptable, Asset>();
        fields("variants", &JexoSliderPageVcVariantsScriptable::Variants);
    }

    std::vector<JexoSliderPageVcVariant> Variants;

    std::shared_ptr<Template> GetVariant(JexoSliderPopupMode mode) const {
        for (const JexoSliderPageVcVariant& variant : Variants) {
            if (variant.Mode == mode) return variant.Template;
        }
        return nullptr;
    }
};

// What the slider popup shows, and whom it tells. All callbacks may be empty.
//
//     manager->Open<JexoSliderPopupController>(std::make_shared<JexoSliderPopupData>(JexoSliderPopupData{
//         .ScreenId = "rules", .Pages = pages, .TitleKey = "rules_title", .OnClosed = next}), true);
struct JexoSliderPopupData {
    std::string ScreenId;
    std::vector<JexoSliderPageData> Pages;
    std::string TitleKey;
    std::string ButtonNextKey = "common_next";
    std::string ButtonDoneKey = "common_ok";
    // Without them the template's own size and places stay.
    std::optional<JexoSliderPopupLayoutSettings> LayoutSettings = JexoSliderPopupLayoutSettings();
    JexoSliderPopupMode Mode = JexoSliderPopupMode::ContentTemplatePlusText;
    std::shared_ptr<JexoSliderPageVcVariantsScriptable> CustomVariants = {};  // in place of the popup's own
    bool KeysAsText = false;                                                  // the keys are the texts themselves
    bool OverrideSorting = false;
    int SortingOrder = 0;
    int InitialPageIndex = 0;

    std::function<void(int page)> OnPopupOpen = {};  // once it is laid out
    Action SoundClick = {};                          // at every slide, and on "done"
    Action OnClickNext = {}, OnClickDone = {}, OnClickPaginator = {};
    std::function<void(int moveFrom, int moveTo)> OnPageChange = {};  // also for a slide back to the same page
    Action OnClosed = {};
};

}  // namespace vellicor::ui
