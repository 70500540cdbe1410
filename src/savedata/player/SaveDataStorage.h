#pragma once

#include "storage/local/LocalStorage.h"

namespace vellicor::savedata {

// The folder of the game's own save files. Each is reached through its wrapper (see SaveFile), of which there should be
// one alone: two of the same file don't see each other's changes.
class SaveDataStorage : public Object {
public:
    SaveDataStorage(std::shared_ptr<storage::LocalStorage> localStorage, std::string directory)
        : _localStorage(std::move(localStorage)), _directory(std::move(directory)) {}

    template <class T>
    std::shared_ptr<T> CreateWrapper(const std::string& fileName) {
        return _localStorage->CreateDataWrapper<T>(_directory, fileName);
    }

private:
    std::shared_ptr<storage::LocalStorage> _localStorage;
    std::string _directory;
};

}  // namespace vellicor::savedata
