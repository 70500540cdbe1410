#include "engine/assets/BundleFile.h"

#include <lz4.h>
#include <lz4hc.h>
#include <unistd.h>
#include <zlib.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/assets/Bundle.h"
#include "engine/assets/ByteStream.h"

namespace vellicor::engine {

namespace {

constexpr uint64_t Magic = 0x31424c4c4556;  // "VELLB1"
constexpr uint64_t LargestEntry = 1u << 30;
constexpr uint64_t BestRatio = 255;  // no compressed entry grows beyond this

uint32_t ChecksumOf(std::string_view bytes) {
    return static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

}  // namespace

std::shared_ptr<const BundleFile> BundleFile::Open(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::ostringstream bytes;
    if (!file || !(bytes << file.rdbuf())) throw AssetError(path + ": the bundle can't be read");
    return Read(std::move(bytes).str(), path);
}

std::shared_ptr<const BundleFile> BundleFile::Read(std::string bytes, std::string name) {
    auto file = std::make_shared<BundleFile>();
    file->_name = std::move(name);
    file->_bytes = std::move(bytes);
    auto broken = [&](const char* why) { return AssetError(file->_name + ": " + why); };

    ByteReader start(file->_bytes);
    if (start.Get<uint64_t>() != Magic) throw broken("this is no bundle");
    auto checksum = start.Get<uint32_t>();
    auto indexSize = start.Get<uint32_t>();
    if (!start.Valid() || indexSize > start.Rest().size()) throw broken("the bundle is cut off");
    std::string_view indexBytes = start.Rest().substr(0, indexSize);
    if (ChecksumOf(indexBytes) != checksum) throw broken("the bundle's index is damaged");

    uint64_t contents = file->_bytes.size() - start.Rest().size() + indexSize;
    uint64_t contentsSize = file->_bytes.size() - contents;
    ByteReader index(indexBytes);
    while (index.Valid() && !index.Rest().empty()) {
        Entry entry{index.GetText(), index.GetText(), index.GetText()};
        entry.Offset = index.Get<uint64_t>();
        entry.PackedSize = index.Get<uint64_t>();
        entry.Size = index.Get<uint64_t>();
        entry.Checksum = index.Get<uint32_t>();
        if (entry.PackedSize > contentsSize || entry.Offset > contentsSize - entry.PackedSize) {
            throw broken("the bundle is cut off");
        }
        if (entry.Size > LargestEntry || entry.Size > entry.PackedSize * BestRatio) {
            throw broken("the bundle's index is damaged");
        }
        entry.Offset += contents;
        file->_entries.push_back(std::move(entry));
    }
    if (!index.Valid()) throw broken("the bundle's index is damaged");
    for (size_t i = 0; i < file->_entries.size(); ++i) {
        file->_byName[file->_entries[i].Name].push_back(static_cast<int>(i));
    }
    return file;
}

const std::vector<int>& BundleFile::Named(std::string_view name) const {
    static const std::vector<int> none;
    auto found = _byName.find(name);
    return found == _byName.end() ? none : found->second;
}

std::string BundleFile::Bytes(int number, size_t most) const {
    const Entry& entry = _entries.at(static_cast<size_t>(number));
    std::string_view packed = std::string_view(_bytes).substr(entry.Offset, entry.PackedSize);
    if (ChecksumOf(packed) != entry.Checksum) throw AssetError(_name + ": '" + entry.Name + "' is damaged");
    if (entry.Size == entry.PackedSize) return std::string(packed.substr(0, most));
    std::string bytes(std::min<uint64_t>(entry.Size, most), '\0');
    const int from = static_cast<int>(packed.size()), wanted = static_cast<int>(bytes.size());
    const int size = most < entry.Size ? LZ4_decompress_safe_partial(packed.data(), bytes.data(), from, wanted, wanted)
                                       : LZ4_decompress_safe(packed.data(), bytes.data(), from, wanted);
    if (size != wanted) {
        throw AssetError(_name + ": '" + entry.Name + "' is damaged");
    }
    return bytes;
}

void BundleWriter::Add(std::string type, std::string name, std::string place, std::string_view bytes, bool compress) {
    for (const BundleFile::Entry& other : _entries) {
        if (other.Name == name && other.Type == type) {
            throw AssetError(place + ": " + type + " '" + name + "' exists already: " + other.Place);
        }
    }
    if (bytes.size() > LargestEntry) throw AssetError(place + ": larger than a bundle takes");
    std::string packed;
    if (compress && !bytes.empty()) {
        packed.resize(static_cast<size_t>(LZ4_compressBound(static_cast<int>(bytes.size()))));
        int size = LZ4_compress_HC(bytes.data(), packed.data(), static_cast<int>(bytes.size()),
                                   static_cast<int>(packed.size()), 6);
        packed.resize(static_cast<size_t>(std::max(size, 0)));
    }
    // An entry of equal sizes is stored as it is.
    if (packed.empty() || packed.size() >= bytes.size()) packed = bytes;
    _entries.push_back({std::move(type), std::move(name), std::move(place), _contents.size(), packed.size(),
                        bytes.size(), ChecksumOf(packed)});
    _contents += packed;
}

std::string BundleWriter::Finish() const {
    ByteWriter index;
    for (const BundleFile::Entry& entry : _entries) {
        index.PutText(entry.Type);
        index.PutText(entry.Name);
        index.PutText(entry.Place);
        index.Put(entry.Offset);
        index.Put(entry.PackedSize);
        index.Put(entry.Size);
        index.Put(entry.Checksum);
    }
    ByteWriter bundle;
    bundle.Put(Magic);
    bundle.Put(ChecksumOf(index.Bytes()));
    bundle.Put(static_cast<uint32_t>(index.Bytes().size()));
    bundle.Bytes() += index.Bytes();
    bundle.Bytes() += _contents;
    return std::move(bundle.Bytes());
}

void BundleWriter::Save(const std::string& path) const {
    std::filesystem::path target(path);
    if (target.has_parent_path()) std::filesystem::create_directories(target.parent_path());
    std::string fresh = path + "." + std::to_string(getpid());
    std::ofstream file(fresh, std::ios::binary);
    std::string bytes = Finish();
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    file.close();
    if (!file) {
        std::remove(fresh.c_str());
        throw AssetError(path + ": the bundle can't be written");
    }
    std::filesystem::rename(fresh, path);
}

}  // namespace vellicor::engine
