#pragma once

#include <optional>

#include "core/data/IDataProvider.h"
#include "liveops/tournaments/records/TournamentsFiles.h"

namespace vellicor::tournaments {

// Moves the JSON values that older versions kept in the preferences into record files, once. The keys are deleted only
// after the records were written, and also if their values were of no use.
class TournamentsMigrateToLocalStorageCommand {
public:
    TournamentsMigrateToLocalStorageCommand(IDataProvider& dataProvider, storage::LocalStorage& storage)
        : _dataProvider(dataProvider), _storage(storage) {}

    void Execute();

private:
    void MoveUser();
    void MoveUiFlags();
    void MoveCachedResources();
    void MoveLastExchange();
    void MoveSavedGames();

    template <class T>
    std::optional<T> Take(const std::string& key);  // empty if the key is missing or unreadable

    IDataProvider& _dataProvider;
    storage::LocalStorage& _storage;
};

}  // namespace vellicor::tournaments
