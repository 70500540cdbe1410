#pragma once

#include <any>
#include <optional>

#include "engine/assets/Template.h"
#include "ui/windows/core/IWindowController.h"

namespace vellicor::ui {

struct JexoPopupButtonData {
    std::string ButtonTextKey;
    Action ButtonClick;
};

// The spaces within the standard popup, in canvas units.
struct JexoPopupLayoutSettings {
    static void Describe(auto& fields) {
        fields.template Class<JexoPopupLayoutSettings>();
        fields("selfMaxSize", &JexoPopupLayoutSettings::SelfMaxSize);
        fields("selfMinOuterSideOffset", &JexoPopupLayoutSettings::SelfMinOuterSideOffset);
        fields("topOffset", &JexoPopupLayoutSettings::TopOffset);
        fields("titleMinSize", &JexoPopupLayoutSettings::TitleMinSize);
        fields("titleToTextSpace", &JexoPopupLayoutSettings::TitleToTextSpace);
        fields("titleToContentSpace", &JexoPopupLayoutSettings::TitleToContentSpace);
        fields("contentToTextSpace", &JexoPopupLayoutSettings::ContentToTextSpace);
        fields("contentToButtonSpace", &JexoPopupLayoutSettings::ContentToButtonSpace);
        fields("textToButtonSpace", &JexoPopupLayoutSettings::TextToButtonSpace);
        fields("buttonsSpace", &JexoPopupLayoutSettings::ButtonsSpace);
        fields("bottomOffsetMultiButtons", &JexoPopupLayoutSettings::BottomOffsetMultiButtons);
        fields("bottomOffsetSingleButton", &JexoPopupLayoutSettings::BottomOffsetSingleButton);
    }

    float SelfMaxSize = 327;            // the greatest width
    float SelfMinOuterSideOffset = 16;  // least margin on each side of the screen
    float TopOffset = 32;
    float TitleMinSize = 28;  // height
    float TitleToTextSpace = 16;
    float TitleToContentSpace = 32;
    float ContentToTextSpace = 32;
    float ContentToButtonSpace = 32;  // also below a title without text
    float TextToButtonSpace = 32;
    float ButtonsSpace = 10;
    float BottomOffsetMultiButtons = 16;
    float BottomOffsetSingleButton = 24;
};

// What the standard popup says, and what its buttons do. It never closes itself: a button's action does that.
//
//     auto data = std::make_shared<JexoPopupData>("leave_title", "leave_text", "leave",
//                                                 JexoPopupButtonData{"yes", leave}, JexoPopupButtonData{"no", close});
//     data->BackButtonClick = close;
//     manager->Open<JexoPopupController>(data, true);
//
// Modules derive data of their own from it.
struct JexoPopupData : Object {
    JexoPopupData(std::string titleKey, std::optional<std::string> textKey, std::string screenId,
                  JexoPopupButtonData button1, std::optional<JexoPopupButtonData> button2 = {},
                  JexoPopupLayoutSettings layoutSettings = {})
        : TitleKey(std::move(titleKey)),
          TextKey(std::move(textKey)),
          ScreenId(std::move(screenId)),
          Button1Data(std::move(button1)),
          Button2Data(std::move(button2)),
          BackButtonClick(Button1Data.ButtonClick),
          LayoutSettings(layoutSettings) {}

    std::string TitleKey;
    std::optional<std::string> TextKey;
    std::string ScreenId;
    std::shared_ptr<Template> CustomContentTemplate;  // a JexoPopupCustomContentBase between title and text
    std::any CustomContentData;
    JexoPopupButtonData Button1Data;                 // the main one
    std::optional<JexoPopupButtonData> Button2Data;  // below it
    bool OverrideSorting = false;
    int SortingOrder = 0;
    Action BackButtonClick;   // if null, the back key closes the popup
    bool KeysAsText = false;  // the keys are the texts themselves
    JexoPopupLayoutSettings LayoutSettings;
};

}  // namespace vellicor::ui
