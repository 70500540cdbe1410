/*
 * Declares the menu page that opens the cloud saves window, the window itself and the row it shows
 * for each save. The window's controls are bound by name through Describe, and its buttons are
 * connected in OnSubscribe and released in OnUnsubscribe. Refresh and ShowSaves pass their result
 * to OnUpdate through _listState.
 */
#pragma once

#include <vector>

#include "devtools/menu/PirkItem.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "platform/games/IGamesClient.h"
#include "ui/windows/core/AbstractWindowViewController.h"

namespace vellicor::devtools {

// The page from which the tester opens the window below.
class PirkSyncItem : public IPirkItem {
public:
    std::string GetItemName() const override { return "Sync"; }
    Node* CreateView(Node* parent) override;
};

class SyncDebugSaveItem : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SyncDebugSaveItem, Component>();
        fields("saveName", &SyncDebugSaveItem::_name);
        fields("saveDate", &SyncDebugSaveItem::_date);
    }

    // Takes name and date out of the metadata and passes them as text to the overload below.
    void Setup(const platform::SavedGameMetadata& metadata);
    void Setup(std::string name, std::string date);

private:
    Ref<Text> _name, _date;
};

// A window of the menu scene that lists the player's saves in the cloud, and asks for each step of a sync by hand.
class SyncCloudDebugVc : public ui::AbstractWindowViewController {
public:
    static void Describe(auto& fields) {
        using Self = SyncCloudDebugVc;
        fields.template Class<Self, AbstractWindowViewController>();
        fields("list", &Self::_list);
        fields("row", &Self::_row);
        fields("message", &Self::_message);
        fields("refresh", &Self::_refresh);
        fields("signIn", &Self::_signIn);
        fields("requestApply", &Self::_requestApply);
        fields("requestFetch", &Self::_requestFetch);
        fields("requestSync", &Self::_requestSync);
        fields("back", &Self::_back);
    }

    std::string ScreenId() const override { return "sync_debug"; }

    void OnUpdate() override;

protected:
    // Requests the list on showing, so the tester needs the refresh button only for later changes.
    void AfterShow() override { Refresh(); }
    void OnSubscribe() override;
    void OnUnsubscribe() override;

private:
    void OnBack() { _manager->Back(); }
    void Refresh();
    void ShowSaves(platform::SavedGameRequestStatus status, std::vector<platform::SavedGameMetadata> saves);

    // _row is the pattern from which ShowSaves makes the rows that it appends to _list.
    Ref<Node> _list, _row;
    Ref<Text> _message;
    Ref<Button> _refresh, _signIn, _requestApply, _requestFetch, _requestSync, _back;
    // Last line of the status text. It is kept because OnUpdate rewrites the whole text each time.
    std::string _listState;
};

}  // namespace vellicor::devtools
