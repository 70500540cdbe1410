#include "platform/store/SavedTransactions.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace vellicor::platform {

SavedTransactions::SavedTransactions() {
    std::string folder = core::ApplicationUtils::OpsSaveDirectory() + "/wrappers";
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    _path = folder + "/applied_transactions";
    std::ifstream file(_path);
    for (std::string id; std::getline(file, id, ',');) _currentIds.push_back(id);
}

bool SavedTransactions::HasTransactionId(const std::string& id) const {
    return std::ranges::find(_currentIds, id) != _currentIds.end();
}

void SavedTransactions::AddTransactionId(const std::string& id) {
    if (id.empty() || HasTransactionId(id)) return;
    _currentIds.push_back(id);
    Contain([&] { WriteWholeFile(_path, BytesOf(fmt::format("{}", fmt::join(_currentIds, ",")))); });
}

}  // namespace vellicor::platform
