/*
 * Describes and holds the view of the no-connection popup, with one set of localisation keys for
 * each popup type. Describe ties field names to members, Initialize picks the set, and Subscribe
 * and OnUnsubscribe attach and detach the handler of the one button.
 */
#pragma once

#include "presentation/localization/LocalizedTmpTextField.h"
#include "ui/controls/JexoButton.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::app {

// The values are written out on a fixed 32-bit type, so they don't depend on the order of the
// names.
enum class NoInternetPopupType : int32_t { General = 0, DC = 1 };

class NoInternetPopupView : public ui::AbstractWindowView {
public:
    // What it says.
    struct LocPreset {
        std::string TitleLocKey, DescriptionLocKey, OkButtonLocKey;

        static void Describe(auto& fields) {
            fields.template Class<LocPreset>();
            fields("title", &LocPreset::TitleLocKey);
            fields("description", &LocPreset::DescriptionLocKey);
            fields("okButton", &LocPreset::OkButtonLocKey);
        }
    };

    static void Describe(auto& fields) {
        fields.template Class<NoInternetPopupView, AbstractWindowView>();
        fields("general", &NoInternetPopupView::_generalLocPreset);
        // Here the field's name and the member's differ: dailyChallenge fills the set that
        // NoInternetPopupType::DC selects.
        fields("dailyChallenge", &NoInternetPopupView::_dcLocPreset);
        fields("okButton", &NoInternetPopupView::_okButton);
        fields("titleText", &NoInternetPopupView::_titleText);
        fields("descriptionText", &NoInternetPopupView::_descriptionText);
        fields("okButtonText", &NoInternetPopupView::_okButtonText);
    }

    void Initialize(NoInternetPopupType popupType);
    void SetLocPreset(const LocPreset& preset);
    // Declaring this overload hides the base class's Subscribe from name lookup, and the using
    // line brings that back.
    void Subscribe(const Action& onOk) { _okButton->Subscribe(onOk); }
    using AbstractWindowView::Subscribe;

protected:
    void OnUnsubscribe() override { _okButton->UnsubscribeAll(); }

private:
    LocPreset _generalLocPreset{"um_no_internet_popup_title", "um_no_internet_popup_text", "common_ok"};
    LocPreset _dcLocPreset{"dc_no_internet_popup_title", "dc_no_internet_popup_text", "ok_button"};
    Ref<ui::JexoButton> _okButton;
    Ref<presentation::LocalizedTmpTextFieldV2> _titleText, _descriptionText, _okButtonText;
};

}  // namespace vellicor::app
