#pragma once

#include <optional>

#include "core/data/IDataProvider.h"
#include "devtools/menu/PirkItem.h"
#include "devtools/menu/ViewData.h"
#include "engine/Event.h"

namespace vellicor::devtools {

class PirkView;

// The facade of the debug menu. It holds the pages, switches the menu on and off, and resolves its settings. Every run
// starts dormant: pages may be added, but nothing is shown, loaded or activated. Use it on the main thread only.
class PirkController {
public:
    static constexpr const char* Version = "1.6.0";
    static constexpr const char* Tag = "[pirk]";
    using Items = std::vector<std::shared_ptr<IPirkItem>>;

    static bool IsActive();
    static void SetActive(bool isActive);  // the menu stays off if anything fails
    static PirkView* HostView();           // returns null while the menu is off

    // ---- Pages ----
    template <class T>
    static std::shared_ptr<T> Add(std::shared_ptr<T> page) {
        Register(page);
        return page;
    }
    static void Remove(const IPirkItem* page);
    static const Items& GetItems();
    template <class T>
    static std::vector<T*> GetItemsWithType() {
        std::vector<T*> found;
        for (const auto& page : GetItems()) {
            if (T* wanted = dynamic_cast<T*>(page.get())) found.push_back(wanted);
        }
        return found;
    }
    static Event<IPirkItemCommon*>& ItemAdded();
    static Event<IPirkItemCommon*>& ItemRemoved();

    // ---- Views. These do nothing while the menu is off. ----
    template <class View>
    static void Open() {
        Open(ClassOf<View>());
    }
    static void Open(const ClassInfo& viewKind);
    static void OpenMinimalView();
    static void OpenCompactView();
    static void OpenFullView();
    static void ShowFullscreenLog(const std::string& text);

    // ---- Settings. The tester's choice wins over the application's default. ----
    static IDataProvider& DataProvider();
    static void SetDataProvider(std::shared_ptr<IDataProvider> provider);  // ignores null
    // Applies and saves the change now, or when the menu is switched on.
    static void ChangeViewData(std::function<void(ViewData&)> change);
    static bool IsTabStyleUI();
    static bool IsPreserveTabViews();
    static bool IsVerticalScrollBar();
    static bool IsAutoLogToFile();
    static int AutoLogToFileTimeout();  // seconds
    static int LogsLimit();
    static bool IsApplyLogsLimitToError();
    static bool IsAbTestsSandbox();
    static void SetAbTestsSandbox(bool isSandbox);
    static void SetIsLogOn(bool isOn);

    // ---- The application's defaults ----
    static void SetInitialTabUI(bool isOn);
    static void SetInitialPreserveTabViews(bool isOn);
    static void SetInitialVerticalScrollBar(bool isOn);
    static void SetAutoLogToFile(bool isOn);
    static void SetAutoLogTimeout(int seconds);  // ignores values outside 1..60
    static void SetInitialButtonPosition(float x, float y);
    static void SetInitialFavorites(const std::vector<const IPirkItem*>& pages);
    static void RefreshButtonPosition();

    // ---- The log page ----
    static void ForceTrimLogsToCountLimit();
    static void ForceStopAutoLogToFileThread();

    // ---- Reports, in PirkReports.cpp ----
    static std::string TestEmail();
    static void SetTestEmail(const std::string& address);
    static void MailTo(const std::string& title, const std::string& message);
    static std::string MailLink(const std::string& title, const std::string& message);
    static std::string AddGeneralInfo(const std::string& message);
    // Mails the text, since a desktop has no other way to share. Of a long one, the link carries only the end.
    static void ShareTo(const std::string& message);

    // Makes the views behave as if an advert banner were shown, or not shown.
    static void SetBannerShown(bool isShown);
    // Stores a JSON object that replaces the remote configuration from the next run on. Nullopt deletes it.
    static void SetCustomExtendedParams(const std::optional<std::string>& json);

private:
    static void Register(std::shared_ptr<IPirkItem> page);
};

}  // namespace vellicor::devtools
