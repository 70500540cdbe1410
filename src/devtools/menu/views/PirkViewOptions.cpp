/*
 * Builds the settings page row by row and writes its values into the shared view data. Sliders,
 * banner rows and the page list work on that data directly, so OnInitialize takes a copy first and
 * OnBack restores those fields from it. The toggles for the interface and the email are read in
 * OnApply. Changes of the banner settings meet in BannerSettingsChanged, which also adjusts the
 * rows to each other.
 */
#include "devtools/menu/views/PirkViewOptions.h"

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/views/PirkTabListItem.h"
#include "devtools/menu/views/PirkView.h"
#include "devtools/menu/widgets/PirkSplitable.h"

namespace vellicor::devtools {

namespace {

bool IsWordByte(char byte) {
    // Bytes of 0x80 and above count as word bytes, so letters outside ASCII pass in UTF-8. The
    // cast is needed because isalnum is undefined for negative values.
    return byte == '_' || (byte & 0x80) || std::isalnum(static_cast<unsigned char>(byte));
}

// A dot or hyphen is accepted just after a word byte, and the text must end in one. "a.b-c"
// passes; "a..b", ".a", "a-" and an empty text fail.
bool AreJoinedWords(std::string_view text) {
    bool isInWord = false;
    for (char byte : text) {
        if (!IsWordByte(byte) && (!isInWord || (byte != '.' && byte != '-'))) return false;
        isInWord = IsWordByte(byte);
    }
    return isInWord;
}

}  // namespace

// A regular expression for this rule takes exponential time on a long word.
bool PirkViewOptions::IsEmailAddress(std::string_view text) {
    const size_t at = text.find('@'), dot = text.rfind('.');
    if (at == text.npos || dot == text.npos || dot < at) return false;
    const std::string_view ending = text.substr(dot + 1);
    return AreJoinedWords(text.substr(0, at)) && AreJoinedWords(text.substr(at + 1)) &&
           (ending.size() == 2 || ending.size() == 3) && std::ranges::all_of(ending, IsWordByte);
}

void PirkViewOptions::OnInitialize() {
    PirkViewHeadered::OnInitialize();
    // Taken before the rows exist, because their callbacks change the data at once.
    _before = Data();
    AddGeneralRows();
    AddOpacityRows();
    AddBannerRows();
    AddPageList();
}

void PirkViewOptions::OnApply() {
    // Read up front and used last, so that the settings are stored before the menu is switched
    // off.
    const bool leaves = _leave->IsOn();
    // Ends a running edit before the text is read, which gives checkEmail the chance to put back
    // the stored address.
    _email->EndEditing();
    PirkController::SetTestEmail(std::string(Trim(_email->GetText())));
    ViewData& data = Data();
    data.IsTabUI = _tabStyle->IsOn();
    data.IsVerticalScrollBar = _scrollBar->IsOn();
    data.IsPreserveTabViews = _preserveViews->IsOn();
    data.IsSettingsChanged = true;
    Host().Items().Invalidate();
    PirkViewHeadered::OnApply();
    if (leaves) PirkController::SetActive(false);
}

void PirkViewOptions::OnBack() {
    // Ending the edit can run SetBannerHeight, which writes to the data. It has to come before the
    // height is restored, or it would overwrite it.
    _bannerHeight->EndEditing();
    ViewData& data = Data();
    // Fields are restored one by one, as assigning the whole copy would also undo changes to data
    // that this page doesn't edit.
    data.Order = _before.Order;
    data.Hidden = _before.Hidden;
    data.ButtonAlpha = _before.ButtonAlpha;
    data.SmallAlpha = _before.SmallAlpha;
    data.MenuAlpha = _before.MenuAlpha;
    data.BannerHeight = _before.BannerHeight;
    data.BannerSpaceWrappersControl = _before.BannerSpaceWrappersControl;
    data.AddBannerSpace = _before.AddBannerSpace;
    Host().Items().Invalidate();
    DataChanged();
    PirkViewHeadered::OnBack();
}

void PirkViewOptions::AddGeneralRows() {
    PirkFastMenu& menu = *Menu();
    _leave = menu.CreateToggle("Leave Debug Menu", false);
    // An invalid text, an empty one included, is replaced by the stored address. Nothing is saved
    // here; that happens in OnApply.
    const auto checkEmail = [this](std::string text) {
        if (!IsEmailAddress(Trim(text))) _email->SetText(PirkController::TestEmail());
    };
    _email = menu.CreateInputField("Email", PirkController::TestEmail(), "name@example.com", checkEmail, "E-mail");

    menu.CreateLabel("INTERFACE");
    _tabStyle = menu.CreateToggle("Tab Style", PirkController::IsTabStyleUI());
    _scrollBar = menu.CreateToggle("Vertical Scroll Bar", PirkController::IsVerticalScrollBar());
    _preserveViews = menu.CreateToggle("Preserve Tab Views", PirkController::IsPreserveTabViews());
}

void PirkViewOptions::AddOpacityRows() {
    // The member pointer lets one function serve the three opacities; the slider's callback keeps
    // its own copy of it.
    const auto addSlider = [this](const char* title, float ViewData::*alpha) {
        Slider* slider = Menu()->CreateSlider(title, 0, 1, Data().*alpha)->GetSlider();
        slider->Changed.AddCall(this, [this, alpha](float value) {
            Data().*alpha = value;
            // This view is drawn with MenuAlpha, so moving one of the other two sliders leaves its
            // look as it was.
            SetAlpha(Data().MenuAlpha, MinMenuAlpha);
            DataChanged();
        });
    };
    Menu()->CreateLabel("OPACITY");
    addSlider("Button", &ViewData::ButtonAlpha);
    addSlider("Compact View", &ViewData::SmallAlpha);
    addSlider("Menu", &ViewData::MenuAlpha);
}

void PirkViewOptions::AddBannerRows() {
    PirkFastMenu& menu = *Menu();
    // Makes the callback for one setting. The inner function copies the member pointer, as it is
    // called long after this method has returned.
    const auto store = [this](bool ViewData::*setting) {
        return [this, setting](bool isOn) {
            Data().*setting = isOn;
            BannerSettingsChanged();
            DataChanged();
        };
    };
    menu.CreateLabel("SPACE FOR THE BANNER");
    _bannerHeight = menu.CreateInputField("Banner Height", std::to_string(Data().BannerHeight), "1 to 300",
                                          WhileAlive(this, &PirkViewOptions::SetBannerHeight), "Height");
    _followsBanner = menu.CreateToggle("Follow the Banner", Data().BannerSpaceWrappersControl,
                                       store(&ViewData::BannerSpaceWrappersControl));
    _alwaysAddsGap = menu.CreateToggle("Always Leave Space", Data().AddBannerSpace, store(&ViewData::AddBannerSpace));
    // Brings the rows into their first state. It uses both toggles, so it can't run before they
    // are created.
    BannerSettingsChanged();
}

void PirkViewOptions::AddPageList() {
    Menu()->CreateLabel("PAGES");
    Node* list = _listTemplate->Instantiate(Menu()->Content());
    // One drag clone serves all the rows.
    auto* clone = _dragCloneTemplate->Instantiate<PirkTabListItemDragClone>(Menu()->Content());
    // Hidden pages are listed too, unlike in the tab strip.
    for (const auto& page : Host().Items().Items()) {
        PirkSplitable::AppendRow(_rowTemplate->Prototype(), list)->Get<PirkTabListItem>()->Init(*page, Data(), clone);
    }
}

void PirkViewOptions::SetBannerHeight(const std::string& text) {
    // A text that isn't a number keeps the old height; "0" becomes 1 and "500" becomes 300.
    if (int height = 0; ParseWhole(Trim(text), height)) Data().BannerHeight = std::clamp(height, 1, 300);
    // Writes the stored number back, so the field shows the clamped or unchanged height and not
    // the raw input.
    _bannerHeight->SetText(std::to_string(Data().BannerHeight));
    BannerSettingsChanged();
    DataChanged();
}

void PirkViewOptions::BannerSettingsChanged() {
    const bool isManual = !Data().BannerSpaceWrappersControl;
    // The second toggle matters just when the gap doesn't follow the banner. Hiding it leaves its
    // stored value alone.
    _alwaysAddsGap->GetNode()->SetActive(isManual);
    // With the second toggle hidden, this one is the last row of its group and needs the matching
    // look.
    PirkUiExtensions::ToPirkToggleSwitch(_followsBanner.Get())->SetMiddleOrBottomUI(isManual);
    RefreshBannerSpace();
}

}  // namespace vellicor::devtools
