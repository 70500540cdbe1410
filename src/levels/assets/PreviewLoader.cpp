/*
 * Shares one fetch of a preview among its users. A request first reserves the entry for its level
 * and quality, then is answered from the loaded content or joins the waiters, who are served
 * together when the catalogue answers. The entry lives as long as it has a reservation.
 */
#include "levels/assets/PreviewLoader.h"

#include "engine/Log.h"

namespace vellicor::levels {

PreviewLoader::Entry& PreviewLoader::Reserve(User user, const LevelContentRequestData& request) {
    std::shared_ptr<Entry>& entry = _entries[{request.LevelId, request.Quality}];
    if (!entry) entry = std::make_shared<Entry>();
    // A set, so a user who reserves the same request twice still needs only one release.
    entry->Reservations.emplace(user, request);
    return *entry;
}

PreviewLoader::Preview PreviewLoader::TryGetLoadedSprite(User user, const LevelContentRequestData& request) {
    return Reserve(user, request).Content;
}

void PreviewLoader::LoadPreview(User user, const LevelContentRequestData& request, std::stop_token cancellation,
                                Loaded onSuccess, Action onFail) {
    Entry& entry = Reserve(user, request);
    if (Preview loaded = entry.Content) return onSuccess(request, loaded);

    const ReservedAddress address{user, request};
    // A repeated request replaces the one that waits, whose callbacks then don't run.
    std::erase_if(entry.Waiters, [&](const Waiter& waiter) { return waiter.Address == address; });
    entry.Waiters.push_back({address, std::move(cancellation), std::move(onSuccess), std::move(onFail)});
    // Only the first waiter starts the fetch; the others share its answer.
    if (std::exchange(entry.IsLoading, true)) return;
    // The loader owns the entry, so it lives at least as long.
    _catalog->GetLevelPreview(request, WhileAlive(&entry, [this, &entry](Preview preview) { OnFetched(entry, preview); }));
}

void PreviewLoader::OnFetched(Entry& entry, const Preview& preview) {
    // The state is set before the callbacks, so one that asks again gets the content at once, or
    // starts a new fetch after a failure.
    entry.IsLoading = false;
    entry.Content = preview;
    // The list is taken out first, since callbacks may add or remove waiters.
    for (const Waiter& waiter : std::exchange(entry.Waiters, {})) {
        if (!entry.Reservations.contains(waiter.Address)) continue;  // an earlier callback has released it
        const auto& [user, request] = waiter.Address;
        if (waiter.Cancellation.stop_requested()) {
            Release(user, request);
        } else {
            Contain([&] { preview ? waiter.OnSuccess(waiter.Address.second, preview) : Call(waiter.OnFail); });
        }
    }
}

void PreviewLoader::Release(User user, const LevelContentRequestData& request) {
    auto found = _entries.find({request.LevelId, request.Quality});
    const ReservedAddress address{user, request};
    // Releasing what isn't reserved does nothing, so a second release can't take the preview from
    // other users.
    if (found == _entries.end() || found->second->Reservations.erase(address) == 0) return;
    std::erase_if(found->second->Waiters, [&](const Waiter& waiter) { return waiter.Address == address; });
    if (!found->second->Reservations.empty()) return;
    _entries.erase(found);
    if (_catalog) _catalog->ReleasePreview(request);  // it is gone while the application shuts down
}

void PreviewLoader::ClearContent(const LevelContentRequestData& request) {
    _catalog->ClearContent(request.LevelId, request.Quality);
}

}  // namespace vellicor::levels
