/*
 * Builds the tester pages for the configuration, the store and the adverts, opened from one main
 * page. Each of those three takes its service from the WrapperContext in CreateView and adds
 * controls whose callbacks call that service. The configuration page keeps its toggle, field and
 * buttons in step with whether a custom document is stored. On the adverts page a switch writes
 * its flag into the shared DevAdsData, saves it and runs ApplyOverride, which passes the flags to
 * the manager or shows the manager's own state.
 */
#include "devtools/native_pages/TesterViews.h"

#include <algorithm>

#include "core/utils/Clipboard.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/PirkUiTemplates.h"
#include "platform/ads/DevAdsData.h"
#include "platform/store/JexoStoreController.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::devtools {

using namespace platform;

namespace {

// Ties the name of a switch to its stored flag and to the manager's getter and setter, so that one
// loop serves each kind. A switch is found by its position here, so CreateView must add the
// switches in this order.
constexpr struct AdKind {
    const char* Name;
    bool DevAdsData::*Stored;
    bool (IAdsManager::*IsEnabled)() const;
    void (IAdsManager::*SetEnabled)(bool);
} AdKinds[] = {
    {"IsBannerEnable", &DevAdsData::IsBannerEnable, &IAdsManager::IsBannerEnable, &IAdsManager::SetBannerEnable},
    {"IsInterstitialEnable", &DevAdsData::IsInterstitialEnable, &IAdsManager::IsInterstitialEnable,
     &IAdsManager::SetInterstitialEnable},
    {"IsRewardedEnable", &DevAdsData::IsRewardedEnable, &IAdsManager::IsRewardedEnable,
     &IAdsManager::SetRewardedEnable},
    {"IsCrossPromoEnable", &DevAdsData::IsCrossPromoEnable, &IAdsManager::IsCrossPromoEnable,
     &IAdsManager::SetCrossPromoEnable},
};

}  // namespace

void PirkWrapperMainQAView::CreateView() {
    AddSubView<PirkWrapperExtendedParamsView>("Extended Params");
    AddSubView<PirkWrapperStoreView>("InApps");
    AddSubView<PirkWrapperAdsQAView>("Ads");
}

// ---- The custom configuration ----

void PirkWrapperExtendedParamsView::CreateView() {
    // Without a resolver the page ends here, before there is a control whose callback would use
    // _resolver or _field.
    if (!WrapperContext::TryGetInstance(_resolver)) {
        Menu()->CreateLabel("IPirkConfigResolver not found");
        return;
    }
    // No custom document and an empty one both become "" here, so either leaves the toggle off and
    // the field locked.
    const std::string custom = _resolver->GetCustom().value_or("");
    Menu()->CreateToggle("Use Custom", !custom.empty(),
                         WhileAlive(this, &PirkWrapperExtendedParamsView::OnUseCustomChanged));
    Menu()->CreateLabel("extended_params:");
    AddDocumentField(custom.empty() ? AppliedDocument() : custom);
    AddSpace(8);
    AddClipboardButtons();
    SetEditable(!custom.empty());
}

// The field grows with its document, and the page scrolls.
void PirkWrapperExtendedParamsView::AddDocumentField(const std::string& document) {
    _field = Menu()->CreateInputField("extended_params", {}, "{}",
                                      WhileAlive(this, &PirkWrapperExtendedParamsView::OnEdited));
    _field->SetMultiLine(true);
    _field->Label()->SetFontSize(14);
    _field->SetText(document);
}

void PirkWrapperExtendedParamsView::AddClipboardButtons() {
    HorizontalLayout* row = Menu()->CreateHorizontLay(0);
    row->SetPadding({0, 0, row->GetPadding().Top, row->GetPadding().Bottom});
    row->SetSpacing(16);
    auto copy = [field = _field] { Clipboard::Set(field->GetText()); };
    auto replace = [this] {
        _field->SetText(Clipboard::Get());
        OnEdited(_field->GetText());
    };
    _copyAll = PirkUiTemplates::CreateButton(row->GetNode(), "Copy All", copy, false);
    _replaceAll = PirkUiTemplates::CreateButton(row->GetNode(), "Replace All", WhileAlive(this, replace), false);
}

void PirkWrapperExtendedParamsView::OnUseCustomChanged(bool usesCustom) {
    // Editing ends first, since an OnEdited that came after the nullopt below would store a custom
    // document again.
    _field->EndEditing();
    // Switched on, the override starts as the text in the field, which until then is the applied
    // document.
    _resolver->SetCustom(usesCustom ? std::optional(_field->GetText()) : std::nullopt);
    if (!usesCustom) _field->SetText(AppliedDocument());
    SetEditable(usesCustom);
}

void PirkWrapperExtendedParamsView::OnEdited(const std::string& document) {
    // A rejected document stays in the field, where it can be corrected.
    if (!_resolver->SetCustom(document)) Menu()->ShowHint("Cannot apply custom config: failed to parse JSON.");
}

void PirkWrapperExtendedParamsView::SetEditable(bool isEditable) {
    _field->SetInteractable(isEditable);
    _copyAll->SetInteractable(isEditable);
    _replaceAll->SetInteractable(isEditable);
}

std::string PirkWrapperExtendedParamsView::AppliedDocument() const {
    const std::string document = _resolver->GetOriginal();
    return document.empty() ? "{}" : document;
}

// ---- Purchases ----

void PirkWrapperStoreView::CreateView() {
    const Ref<JexoStoreController> store = WrapperContext::GetInstance<JexoStoreController>();
    const ProductList& products = store->ConfigData().Products;
    // The first non-consumable product becomes the suggested ID; with none in the list, the field
    // starts empty.
    const auto lasting = std::ranges::find(products, StoreProductType::NonConsumable, &ProductInfo::StoreProductType);

    Menu()->CreateLabel("Consume:");
    const Ref<PirkInputField> productId = CreateInputFieldWithTitle(
        "ProductId:", lasting == products.end() ? "" : (*lasting)->StoreId(), "storeProductId", {});
    Menu()->CreateButton("Consume", [=] { store->ConsumeProduct(productId->GetText()); })->MainLabel()->SetBold(true);
    if (products.empty()) return;

    AddSpace(8);
    Menu()->CreateLabel("Buy:");
    for (const auto& product : products) {
        // Only the first letter of the type's name is shown: "NonConsumable" gives "(N)".
        const std::string kind = "(" + EnumName(product->StoreProductType).substr(0, 1) + ")";
        Menu()->CreateButton(kind, [=] { store->BuyProduct(product); })->SetSubText(product->StoreId());
    }
}

// ---- Overrides of the adverts ----

void PirkWrapperAdsQAView::CreateView() {
    _ads = WrapperContext::GetInstance<IAdsManager>();
    Menu()->CreateButton("Mediation Debugger", [ads = _ads] { ads->ShowMaxMediationDebugger(); });
    AddSpace(0);
    DevAdsData& data = DevAdsData::Instance();
    AddSwitch("IsOverrideAdsSettings", data.IsOverrideAdsSettings);
    // ApplyOverride looks up a switch for each entry of AdKinds, so it can run only after this
    // loop has added them.
    for (const AdKind& kind : AdKinds) _kindSwitches.emplace_back(AddSwitch(kind.Name, data.*kind.Stored));
    ApplyOverride();
}

// The callback keeps a reference to the flag, so the flag must outlive the switch. CreateView
// passes members of the shared DevAdsData.
PirkToggleSwitch* PirkWrapperAdsQAView::AddSwitch(const std::string& name, bool& flag) {
    auto store = [this, &flag](bool isOn) {
        flag = isOn;
        DevAdsData::Save();
        ApplyOverride();
    };
    return PirkUiExtensions::ToPirkToggleSwitch(Menu()->CreateToggle(name, flag, WhileAlive(this, store)));
}

// A switch that is set here stores its state like one that is tapped. So an override starts from what is on now.
void PirkWrapperAdsQAView::ApplyOverride() {
    const DevAdsData& data = DevAdsData::Instance();
    for (size_t i = 0; i < std::size(AdKinds); ++i) {
        const AdKind& kind = AdKinds[i];
        // Without the override the manager is only read, and the switches and stored flags follow
        // it. For example, a banner flag stored as false turns true if the manager has banners on.
        if (data.IsOverrideAdsSettings) (*_ads.*kind.SetEnabled)(data.*kind.Stored);
        _kindSwitches[i]->SetInteractable(data.IsOverrideAdsSettings);
        _kindSwitches[i]->Get<Toggle>()->SetOn(data.IsOverrideAdsSettings ? data.*kind.Stored
                                                                          : (*_ads.*kind.IsEnabled)());
    }
}

}  // namespace vellicor::devtools
