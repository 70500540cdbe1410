#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace vellicor::engine {

// The bytes of a bundle: a checked index, then the contents of its entries, each with a checksum and most compressed.
// A large file stays open, and its entries are read when they are asked for.
class BundleFile {
public:
    BundleFile() = default;
    ~BundleFile();
    BundleFile(const BundleFile&) = delete;
    BundleFile& operator=(const BundleFile&) = delete;

    struct Entry {
        std::string Type;   // the asset's class; "File" for one that was packed as it is
        std::string Name;   // "ui/button"
        std::string Place;  // the authored file
        uint64_t Offset = 0, PackedSize = 0, Size = 0;
        uint32_t Checksum = 0;  // of the packed bytes
    };

    // Throws AssetError, as do the bytes of a damaged entry.
    static std::shared_ptr<const BundleFile> Open(const std::string& path);
    static std::shared_ptr<const BundleFile> Read(std::string bytes, std::string name);

    const std::string& Name() const { return _name; }
    const std::vector<Entry>& Entries() const { return _entries; }
    const std::vector<int>& Named(std::string_view name) const;  // the entries of a name, whatever their types
    std::string Bytes(int entry, size_t most = SIZE_MAX) const;  // the checksum always covers all of them

private:
    static std::shared_ptr<const BundleFile> Make(std::shared_ptr<BundleFile> file, uint64_t size);
    std::string_view Stored(uint64_t offset, uint64_t size, std::string& buffer) const;

    std::string _name, _bytes;  // no bytes if they are in a file
    int _descriptor = -1;
    std::vector<Entry> _entries;
    std::unordered_map<std::string_view, std::vector<int>> _byName;
};

// Collects what a bundle shall hold.
class BundleWriter {
public:
    // Throws when the type has the name already. What is compressed already goes in as it is.
    void Add(std::string type, std::string name, std::string place, std::string_view bytes, bool compress = true);
    std::string Finish() const;
    void Save(const std::string& path) const;  // in one step: a reader finds the old bundle or the new one

private:
    std::vector<BundleFile::Entry> _entries;
    std::string _contents;
};

}  // namespace vellicor::engine
