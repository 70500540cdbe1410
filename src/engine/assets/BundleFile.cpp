/*
 * Reads and writes the bundle format: a fixed start, an index with its own checksum, then the
 * entries' contents end to end. Open and Read both finish in Make, which checks the index and the
 * bounds of each entry before anyone sees the file. An entry's contents are checked later, when
 * Bytes fetches them through Stored from memory or from the open file. BundleWriter gathers
 * entries with Add, and Finish lays them out in the order that Make reads.
 */
#include "engine/assets/BundleFile.h"

#include <fcntl.h>
#include <lz4.h>
#include <lz4hc.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "engine/assets/Bundle.h"
#include "engine/assets/ByteStream.h"

namespace vellicor::engine {

namespace {

constexpr uint64_t Magic = 0x31424c4c4556;  // "VELLB1"
// Also keeps unpacked sizes within the int that LZ4 takes.
constexpr uint64_t LargestEntry = 1u << 30;
constexpr uint64_t BestRatio = 255;  // no compressed entry grows beyond this
constexpr uint64_t SmallFile = 1u << 20;

uint32_t ChecksumOf(std::string_view bytes) {
    return static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

}  // namespace

BundleFile::~BundleFile() {
    if (_descriptor >= 0) close(_descriptor);
}

std::shared_ptr<const BundleFile> BundleFile::Open(const std::string& path) {
    auto file = std::make_shared<BundleFile>();
    file->_name = path;
    file->_descriptor = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat status {};
    // Only a regular file has a dependable size and can be read at any offset. On a throw the
    // destructor closes the descriptor.
    if (file->_descriptor < 0 || fstat(file->_descriptor, &status) != 0 || !S_ISREG(status.st_mode)) {
        throw AssetError(path + ": the bundle can't be read");
    }
    const auto size = static_cast<uint64_t>(status.st_size);
    // Up to and including 1 MiB the file is copied into memory, and Read builds a second object
    // from the bytes; the first one closes its descriptor on return.
    if (size > SmallFile) return Make(std::move(file), size);
    std::string bytes;
    file->Stored(0, size, bytes);
    return Read(std::move(bytes), path);
}

std::shared_ptr<const BundleFile> BundleFile::Read(std::string bytes, std::string name) {
    auto file = std::make_shared<BundleFile>();
    file->_name = std::move(name);
    file->_bytes = std::move(bytes);
    const uint64_t size = file->_bytes.size();
    return Make(std::move(file), size);
}

// The buffer holds what comes from a file.
std::string_view BundleFile::Stored(uint64_t offset, uint64_t size, std::string& buffer) const {
    // The view points into _bytes or into `buffer`, so callers must keep the buffer alive and
    // unchanged while they use it.
    if (_descriptor < 0) return std::string_view(_bytes).substr(offset, size);
    buffer.resize(size);
    for (uint64_t done = 0; done < size;) {
        // pread may deliver less than asked, hence the loop. Zero means that the file ended early,
        // which is an error here. It leaves the file position alone, so reads don't depend on each
        // other.
        const ssize_t now = pread(_descriptor, &buffer[done], size - done, static_cast<off_t>(offset + done));
        if (now < 0 && errno == EINTR) continue;
        if (now <= 0) throw AssetError(_name + ": the bundle can't be read");
        done += static_cast<uint64_t>(now);
    }
    return buffer;
}

std::shared_ptr<const BundleFile> BundleFile::Make(std::shared_ptr<BundleFile> file, uint64_t size) {
    auto broken = [&](const char* why) { return AssetError(file->_name + ": " + why); };
    constexpr uint64_t StartSize = sizeof(Magic) + 2 * sizeof(uint32_t);
    std::string buffer;
    // A file shorter than the 16 bytes of the start is read as far as it goes; the reader supplies
    // zeros for the rest and becomes invalid.
    ByteReader start(file->Stored(0, std::min(size, StartSize), buffer));
    if (start.Get<uint64_t>() != Magic) throw broken("this is no bundle");
    auto checksum = start.Get<uint32_t>();
    auto indexSize = start.Get<uint32_t>();
    // Validity comes first: with fewer than 16 bytes the subtraction would wrap round to a huge
    // number.
    if (!start.Valid() || indexSize > size - StartSize) throw broken("the bundle is cut off");
    // This reuses the buffer under `start`, whose values must all have been taken by now.
    const std::string_view indexBytes = file->Stored(StartSize, indexSize, buffer);
    if (ChecksumOf(indexBytes) != checksum) throw broken("the bundle's index is damaged");

    const uint64_t contents = StartSize + indexSize, contentsSize = size - contents;
    ByteReader index(indexBytes);
    while (index.Valid() && !index.Rest().empty()) {
        // Braces evaluate from left to right, so type, name and place are read in the order in
        // which Finish writes them.
        Entry entry{index.GetText(), index.GetText(), index.GetText()};
        entry.Offset = index.Get<uint64_t>();
        entry.PackedSize = index.Get<uint64_t>();
        entry.Size = index.Get<uint64_t>();
        entry.Checksum = index.Get<uint32_t>();
        // Compared by subtraction because offset plus size could overflow. With 100 bytes of
        // contents and a packed size of 30, the offset may be at most 70.
        if (entry.PackedSize > contentsSize || entry.Offset > contentsSize - entry.PackedSize) {
            throw broken("the bundle is cut off");
        }
        // Limits what Bytes will allocate on the word of the index: 10 packed bytes may claim at
        // most 2550.
        if (entry.Size > LargestEntry || entry.Size > entry.PackedSize * BestRatio) {
            throw broken("the bundle's index is damaged");
        }
        entry.Offset += contents;
        file->_entries.push_back(std::move(entry));
    }
    // An entry that ran past the end may have been added with wrong values, so the whole file is
    // refused.
    if (!index.Valid()) throw broken("the bundle's index is damaged");
    // The map's keys are views of the names in _entries. It is filled only once the vector has
    // stopped growing, since growth moves the strings and would leave the views dangling.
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
    std::string buffer;
    const std::string_view packed = Stored(entry.Offset, entry.PackedSize, buffer);
    if (ChecksumOf(packed) != entry.Checksum) throw AssetError(_name + ": '" + entry.Name + "' is damaged");
    if (entry.Size == entry.PackedSize) return std::string(packed.substr(0, most));
    std::string bytes(std::min<uint64_t>(entry.Size, most), '\0');
    const int from = static_cast<int>(packed.size()), wanted = static_cast<int>(bytes.size());
    // The full decoder fails if the output is too small, so a shorter request needs the partial
    // one. For an entry of 5000 bytes and a `most` of 64, both must yield exactly 64.
    const int size = most < entry.Size ? LZ4_decompress_safe_partial(packed.data(), bytes.data(), from, wanted, wanted)
                                       : LZ4_decompress_safe(packed.data(), bytes.data(), from, wanted);
    if (size != wanted) {
        throw AssetError(_name + ": '" + entry.Name + "' is damaged");
    }
    return bytes;
}

void BundleWriter::Add(std::string type, std::string name, std::string place, std::string_view bytes, bool compress) {
    for (const BundleFile::Entry& other : _entries) {
        // One name may serve several types; Bundle::Find tells them apart by class.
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
    // The offset counts from the start of the contents, as the index's length is not known yet;
    // Make adds the rest. The contents must grow only after it is taken.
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
    // The process number keeps two processes from writing the same temporary file. It lies beside
    // the target so that the rename stays within one file system.
    std::string fresh = path + "." + std::to_string(getpid());
    std::ofstream file(fresh, std::ios::binary);
    std::string bytes = Finish();
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Closing writes out what is still buffered, so the state is tested only afterwards.
    file.close();
    if (!file) {
        std::remove(fresh.c_str());
        throw AssetError(path + ": the bundle can't be written");
    }
    std::filesystem::rename(fresh, path);
}

}  // namespace vellicor::engine
