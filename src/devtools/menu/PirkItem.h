#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/DateTime.h"
#include "engine/Node.h"

// What a page of the debug menu implements. Only IPirkItem is required.
namespace vellicor::devtools {

// The base class of everything that the menu's registry holds.
class IPirkItemCommon : public Object {};

// A page of the menu. Its class name and its item name are stored in the tester's settings, so don't rename them.
//
//     Node* ShopPage::CreateView(Node* parent) {
//         PirkFastMenu* menu = PirkUiTemplates::GetFastMenuInstance(parent, GetItemName());
//         menu->CreateLabel("Coins");
//         menu->CreateButton("Add 100", [] { AddCoins(100); });
//         return menu->GetNode();
//     }
class IPirkItem : public IPirkItemCommon {
public:
    virtual std::string GetItemName() const = 0;
    // The menu calls this whenever it needs a view, and destroys the view itself. Two views of one page can exist at
    // once: one in a tab and one in the floating window.
    virtual Node* CreateView(Node* parent) = 0;
};

// A page that works while the menu is switched on. It is also deactivated when the application ends.
class IPirkItemActivated {
public:
    virtual ~IPirkItemActivated() = default;
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
};

// A page that counts unread alerts.
class IPirkBadgeProvider {
public:
    using BadgesChanged = std::function<void(IPirkBadgeProvider*)>;

    virtual ~IPirkBadgeProvider() = default;
    virtual int GetBadges() const = 0;
    virtual DateTime GetLastAlertTime() const = 0;  // local time
    virtual void MarkBadgesRead() = 0;
    virtual void SetCallback(BadgesChanged onBadgesChanged) = 0;  // call it on the main thread only
    virtual void RemoveCallback() = 0;
};

// What the controller asks of the page that captures the log.
class IPirkLogControl {
public:
    virtual ~IPirkLogControl() = default;
    virtual void TrimToCountLimit() = 0;
    virtual void StopAutoLogToFileThread() = 0;
};

enum class PirkViewType { SmallView = 0, MainView = 1, TinyView = 2, SimpleView = 3 };

// Lines of text that a page offers to a floating view.
class IPirkCommonData {
public:
    virtual ~IPirkCommonData() = default;
    virtual std::vector<std::string> GetDataString() const = 0;
};

class IPirkCommonDataChangeable : public virtual IPirkCommonData {
public:
    virtual void SetCallback(std::function<void(IPirkCommonData*)> dataChanged) = 0;
    virtual void RemoveCallback() = 0;
};

class IPirkCommonDataUpdatable : public virtual IPirkCommonData {
public:
    virtual bool UpdateData() = 0;  // returns true if the lines have changed
};

class IPirkItemCommonDataProvider {
public:
    virtual ~IPirkItemCommonDataProvider() = default;
    virtual std::shared_ptr<IPirkCommonData> GetCommonData(PirkViewType viewType) = 0;  // may return null
};

struct PirkItemExtensions {
    // Returns the page's class name without its namespace, such as "PirkLog".
    static std::string TypeName(const IPirkItem& page);
    // Returns the name under which the settings know the page, such as "PirkLog~Logs". It is empty for null.
    static std::string FullName(const IPirkItem* page);
    // Creates the page's view. A page that fails on the way leaves no half-built one under the parent.
    static Ref<Node> CreateView(IPirkItem& page, Node* parent);
};

}  // namespace vellicor::devtools
