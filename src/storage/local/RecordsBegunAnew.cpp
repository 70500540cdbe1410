#include "storage/local/RecordsBegunAnew.h"

#include <vector>

#include "engine/Application.h"
#include "engine/MainThread.h"

namespace vellicor::storage {

namespace {

struct BegunAnew {
    std::vector<std::pair<std::string, bool>> Records;
    std::vector<RecordsBegunAnew::Listener> Listeners;
};

}  // namespace

void RecordsBegunAnew::Note(const std::string& path, bool hadFiles) {
    if (!Application::Running()) return;
    if (!App().GetMainThread().IsCurrent()) return App().GetMainThread().Post([=] { Note(path, hadFiles); });
    BegunAnew& begunAnew = App().Shared<BegunAnew>();
    begunAnew.Records.emplace_back(path, hadFiles);
    for (const Listener& listener : begunAnew.Listeners) listener(path, hadFiles);
}

void RecordsBegunAnew::Listen(Listener listener) {
    BegunAnew& begunAnew = App().Shared<BegunAnew>();
    for (const auto& [path, hadFiles] : begunAnew.Records) listener(path, hadFiles);
    begunAnew.Listeners.push_back(std::move(listener));
}

}  // namespace vellicor::storage
