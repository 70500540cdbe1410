#pragma once

#include <string>
#include <vector>

namespace vellicor::platform {

// The ids of transactions that were applied, in a file of their own.
class SavedTransactions {
public:
    SavedTransactions();
    bool HasTransactionId(const std::string& id) const;
    void AddTransactionId(const std::string& id);  // empty and known ones are ignored

private:
    std::string _path;
    std::vector<std::string> _currentIds;
};

}  // namespace vellicor::platform
