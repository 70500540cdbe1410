/*
 * Gathers the data that pages offer for one view type and writes it into the label. OnShow
 * collects the entries and subscribes to the badge count and to those entries that can tell of
 * changes; OnHide undoes both. Subscribed changes lead straight to Rebuild, while updatable
 * entries wait for a call of Poll.
 */
#include "devtools/menu/views/PirkCommonDataText.h"

namespace vellicor::devtools {

void PirkCommonDataText::OnShow(const PirkController::Items& pages) {
    // Showing twice in a row must not double the entries or the subscriptions.
    OnHide();
    for (const auto& page : pages) {
        auto* provider = dynamic_cast<IPirkItemCommonDataProvider*>(page.get());
        const std::shared_ptr<IPirkCommonData> data = provider ? provider->GetCommonData(_viewType) : nullptr;
        if (!data) continue;
        _entries.push_back(data);
        if (auto* changeable = dynamic_cast<IPirkCommonDataChangeable*>(data.get())) {
            changeable->SetCallback(WhileAlive(this, [this](IPirkCommonData*) { Rebuild(); }));
        }
    }
    _badges->CountChanged.AddCall(this, [this](int) { Rebuild(); });
    Rebuild();
}

void PirkCommonDataText::OnHide() {
    for (const auto& data : std::exchange(_entries, {})) {
        if (auto* changeable = dynamic_cast<IPirkCommonDataChangeable*>(data.get())) changeable->RemoveCallback();
    }
    _badges->CountChanged.RemoveAll(this);
}

void PirkCommonDataText::Poll() {
    if (!_label) return;
    bool hasChanged = false;
    for (const auto& data : _entries) {
        // The |= has no short circuit, so each updatable entry is asked even after an earlier one
        // has changed.
        if (auto* polled = dynamic_cast<IPirkCommonDataUpdatable*>(data.get())) hasChanged |= polled->UpdateData();
    }
    if (hasChanged) Rebuild();
}

void PirkCommonDataText::Rebuild() {
    if (_border) _border->SetAlert(_badges->GetBadge(), _badges->GetLastAlertTime());
    if (_label) {
        std::string text;
        const auto append = [&text](const IPirkCommonData& data) {
            // The lines "a" and "b" join as "a\nb", with no break at the end.
            for (const std::string& line : data.GetDataString()) text += (text.empty() ? "" : "\n") + line;
        };
        for (const auto& data : _entries) append(*data);
        if (!_border) append(*_badges);
        _label->SetText(std::move(text));
    }
    Call(RebuildDataListener);
}

}  // namespace vellicor::devtools
