/*
 * Stores each key's value as whole files named "0.bytes", "1.bytes" and so on, and goes by their
 * write times. Bytes and dates are turned into text and pass through the text forms of Save and
 * TryToRead, so they share the same slots and fallbacks. Saving takes a free slot or the oldest
 * one; reading starts at the newest and moves to older ones until a slot has content.
 */
#include "platform/transport/WrapperSaveHelper.h"

#include <algorithm>
#include <filesystem>

#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::platform {

namespace fs = std::filesystem;

namespace {

constexpr const char* Source = "WrapperSaveHelper";
constexpr const char* Extension = ".bytes";
// The low 62 bits hold the ticks, which leaves the top two for the kind of date.
constexpr uint64_t TicksMask = (uint64_t{1} << 62) - 1;

fs::path FolderOf(const std::string& key) {
    return fs::path(ApplicationUtils::SaveDirectory()) / "com.talvenor.wrappers" / key;
}

// A directory is listed in no particular order, hence the sort. It goes by path text, so
// "10.bytes" comes before "2.bytes". A missing folder throws, so callers create it or check for it
// first.
std::vector<fs::path> SlotsIn(const fs::path& folder) {
    std::vector<fs::path> slots;
    for (const auto& entry : fs::directory_iterator(folder)) {
        if (entry.path().extension() == Extension) slots.push_back(entry.path());
    }
    std::sort(slots.begin(), slots.end());
    return slots;
}

// The first free slot, else the one written longest ago.
fs::path SlotToWrite(const fs::path& folder, int backupCount) {
    std::vector<fs::path> present = SlotsIn(folder);
    fs::path oldest;
    // With a backup count of 2 the slots are 0, 1 and 2: three saves fill them and the fourth
    // overwrites the oldest. On equal times the lower number is taken.
    for (int i = 0; i <= backupCount; ++i) {
        fs::path slot = folder / (std::to_string(i) + Extension);
        if (std::find(present.begin(), present.end(), slot) == present.end()) return slot;
        if (oldest.empty() || fs::last_write_time(slot) < fs::last_write_time(oldest)) oldest = slot;
    }
    // The path is empty here only for a negative backup count, when the loop never runs.
    return oldest.empty() ? folder / (std::string("0") + Extension) : oldest;
}

void Report(HandledExceptionReason reason, const std::string& object, TextOrNone message) {
    TalvenorAnalytics::WrappersException(Source, reason, object, message);
}

}  // namespace

bool WrapperSaveHelper::Save(const std::string& key, const std::string& text) const {
    // Empty text is never written, which lets TryToRead treat an empty slot as one without data
    // and try an older one.
    if (text.empty()) {
        Delete(key);
        return true;
    }
    try {
        fs::path folder = FolderOf(key);
        fs::create_directories(folder);
        // With at least one backup, a full set of slots loses its oldest file here, not its
        // newest, so a failed write leaves the file of the last value in place.
        WriteWholeFile(SlotToWrite(folder, _backupCount), BytesOf(text));
        return true;
    } catch (const std::exception& error) {
        Report(HandledExceptionReason::write_exception, key, error.what());
        return false;
    }
}

void WrapperSaveHelper::Save(const std::string& key, const std::vector<uint8_t>& bytes) const {
    Save(key, std::string(bytes.begin(), bytes.end()));
}

// 62 bits of ticks and the kind above them; a local date by its universal ticks.
void WrapperSaveHelper::Save(const std::string& key, const DateTime& date) const {
    int64_t ticks = date.Kind() == DateTimeKind::Local ? date.ToUniversalTime().Ticks() : date.Ticks();
    // The shift binds tighter than the "or". Five ticks of kind 1 give 0x4000000000000005.
    uint64_t value = (static_cast<uint64_t>(ticks) & TicksMask) | static_cast<uint64_t>(date.Kind()) << 62;
    std::vector<uint8_t> bytes;
    // Lowest byte first, whatever the byte order of the machine: the value above becomes 05, six
    // zero bytes, 40. TryToRead depends on this order.
    for (int shift = 0; shift < 64; shift += 8) bytes.push_back(static_cast<uint8_t>(value >> shift));
    Save(key, bytes);
}

void WrapperSaveHelper::Delete(const std::string& key) const {
    try {
        fs::path folder = FolderOf(key);
        if (!fs::exists(folder)) return;
        // Removes every entry, not just the slots, and leaves the folder itself.
        for (const auto& entry : fs::directory_iterator(folder)) fs::remove(entry.path());
    } catch (const std::exception& error) {
        Report(HandledExceptionReason::write_exception, key, std::string("Delete. ") + error.what());
    }
}

bool WrapperSaveHelper::TryToRead(const std::string& key, std::string& text) const {
    text.clear();
    std::vector<fs::path> slots;
    try {
        if (!fs::exists(FolderOf(key))) return false;
        slots = SlotsIn(FolderOf(key));
        std::ranges::sort(slots, {}, [](const fs::path& slot) {
            // The negated time puts the newest slot first; equal times are settled by path.
            return std::pair(-fs::last_write_time(slot).time_since_epoch().count(), slot);
        });
    } catch (const std::exception& error) {
        Report(HandledExceptionReason::read_exception, key, error.what());
    }
    for (const fs::path& slot : slots) {
        try {
            text = TextOf(ReadWholeFile(slot));
            if (!text.empty()) return true;
            Report(HandledExceptionReason::no_data, slot.filename().string(), nullptr);
        } catch (const std::exception& error) {
            Report(HandledExceptionReason::read_exception, slot.filename().string(), error.what());
        }
    }
    return false;
}

bool WrapperSaveHelper::TryToRead(const std::string& key, std::vector<uint8_t>& bytes) const {
    std::string text;
    bool found = TryToRead(key, text);
    // Runs even when nothing was found; the text is empty then, and so are the bytes.
    bytes.assign(text.begin(), text.end());
    return found;
}

bool WrapperSaveHelper::TryToRead(const std::string& key, DateTime& date) const {
    date = DateTime();
    std::vector<uint8_t> bytes;
    if (!TryToRead(key, bytes) || bytes.size() != 8) return false;
    uint64_t value = 0;
    // Starts from the last byte, the highest, to undo the order of Save.
    for (int i = 7; i >= 0; --i) value = value << 8 | bytes[i];
    auto ticks = static_cast<int64_t>(value & TicksMask);
    // The mask allows more than a DateTime can hold, so larger values are refused before one is
    // built.
    if (ticks > DateTime::MaxTicks) return false;
    switch (value >> 62) {
        case 0:
            date = DateTime(ticks);
            break;
        case 1:
            date = DateTime(ticks, DateTimeKind::Utc);
            break;
        default:
            // A local date was saved as universal ticks, so it is rebuilt as universal and
            // converted to the local time of the reader.
            date = DateTime(ticks, DateTimeKind::Utc).ToLocalTime();
            break;
    }
    return true;
}

}  // namespace vellicor::platform
