#pragma once

#include <functional>
#include <map>
#include <set>
#include <stop_token>
#include <vector>

#include "levels/catalogue/ILevelCatalog.h"
#include "levels/catalogue/LevelPreview.h"

namespace vellicor::levels {

// Fetches each preview once and shares it among all users that have reserved it. The last release gives it back.
class PreviewLoader : public Object {
public:
    using User = const Object*;
    using Preview = std::shared_ptr<LevelPreview>;
    using Loaded = std::function<void(const LevelContentRequestData& request, const Preview& preview)>;

    explicit PreviewLoader(Ref<ILevelCatalog> catalog) : _catalog(catalog) {}

    // Reserves the preview for the user, and returns it if it is loaded already.
    Preview TryGetLoadedSprite(User user, const LevelContentRequestData& request);
    // Reserves it too. One of the callbacks runs, perhaps within this call, unless the user cancels, releases the
    // preview or asks again before that.
    void LoadPreview(User user, const LevelContentRequestData& request, std::stop_token cancellation, Loaded onSuccess,
                     Action onFail);
    void Release(User user, const LevelContentRequestData& request);
    // Deletes the downloaded file.
    void ClearContent(const LevelContentRequestData& request);

private:
    using ReservedAddress = std::pair<User, LevelContentRequestData>;
    struct Waiter {
        ReservedAddress Address;
        std::stop_token Cancellation;
        Loaded OnSuccess;
        Action OnFail;
    };
    // One file. Requests that differ only in their checksum mean the same one.
    struct Entry : Object {
        std::set<ReservedAddress> Reservations;
        std::vector<Waiter> Waiters;
        Preview Content;
        bool IsLoading = false;
    };

    Entry& Reserve(User user, const LevelContentRequestData& request);
    void OnFetched(Entry& entry, const Preview& preview);

    Ref<ILevelCatalog> _catalog;
    std::map<std::pair<int, uint8_t>, std::shared_ptr<Entry>> _entries;  // by level and quality
};

}  // namespace vellicor::levels
