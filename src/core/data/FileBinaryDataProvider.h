#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace vellicor::core {

// Where files belong: saves or content, of the game or of live operations.
enum class FileDataType : int { GameSave = 0, GameContent = 1, OpsSave = 2, OpsContent = 3 };

// Keeps bytes under keys. Nothing here fails outward: what didn't work is answered with false.
class IBinaryDataProvider {
public:
    virtual ~IBinaryDataProvider() = default;
    virtual bool GetData(const std::string& key, std::vector<uint8_t>& data) = 0;
    virtual bool SaveData(const std::string& key, const std::vector<uint8_t>& data) = 0;
    virtual bool RemoveData(const std::string& key) = 0;
    virtual std::string GetSaveKey(const std::string& key) = 0;  // the full path of the key's file
};

// A file a key, holding exactly the bytes. Keys may name sub-folders but lead nowhere outside. From any thread.
class FileBinaryDataProvider : public IBinaryDataProvider {
public:
    FileBinaryDataProvider(FileDataType dataType, const std::string& subfolder);
    bool GetData(const std::string& key, std::vector<uint8_t>& data) override;
    bool SaveData(const std::string& key, const std::vector<uint8_t>& data) override;
    bool RemoveData(const std::string& key) override;
    std::string GetSaveKey(const std::string& key) override;

private:
    std::string _path;
};

}  // namespace vellicor::core
