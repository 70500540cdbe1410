/*
 * Plays the game against a server whose answers are well formed but wrong. The liar prepares
 * falsified versions of some served files, keyed by the checksum of the true ones, and then alters
 * each successful reply: a known file is swapped and anything else is treated as a record.
 * Containers are opened, changed inside and written again, down to single values, so the damage
 * gets past the outer checks. Checksums that records announce are adjusted to the falsified files,
 * or the game would refuse those before reading them. PlayAgainstLiar taps through two such
 * sessions and then demands that an honest one still works.
 */
#include "tests/fuzz/Liar.h"

#include <algorithm>
#include <filesystem>
#include <functional>

#include "core/data/CrcCalculator.h"
#include "desktop/Launch.h"
#include "engine/assets/BundleFile.h"
#include "net/kiv/KivPackage.h"
#include "net/kiv/KivWriter.h"
#include "services/ContentService.h"
#include "services/server/Server.h"
#include "storage/serializer/JexoSerializer.h"
#include "tests/fuzz/Records.h"
#include "tests/monkey/PatientPlayer.h"
#include "tests/support/Buttons.h"
#include "tests/support/Game.h"

namespace vellicor::tests {

namespace {

// The list must not be empty, and the index relies on Range leaving out its upper bound.
template <class List>
auto& Choose(engine::Random& chance, List& list) {
    return list[static_cast<size_t>(chance.Range(0, static_cast<int>(std::size(list))))];
}

uint32_t ChecksumOf(std::string_view bytes) {
    return core::CrcCalculator::GetCrc(BytesOf(bytes));
}

}  // namespace

void Liar::TakeOverServers() {
    // Filled on the first launch only, so a restarted game is told the same lies again.
    if (_files.empty()) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(services::ServedFolder())) {
            // Some files stay true, so that the game also gets far enough to use the false ones.
            if (!file.is_regular_file() || OneIn(2)) continue;
            const std::string bytes(TextOf(ReadWholeFile(file.path())));
            _files[ChecksumOf(bytes)] = Falsified(bytes);
        }
    }
    // The server keeps a pointer to this object, which must therefore outlive its use of the call.
    services::Server::Current().Alter([this](services::Reply& reply) {
        if (reply.Status != 200 || reply.Body.empty()) return;
        const auto file = _files.find(ChecksumOf(reply.Body));
        // Runs after the table is complete, so a record can be given the checksum of any file in
        // it.
        reply.Body = file != _files.end() ? file->second : FalsifiedRecord(reply.Body);
    });
}

// Finds the kind of content by trying: text by its first character, then a package, then a bundle,
// and what is neither counts as a record. Packages and bundles call this again for what they hold,
// so a bundle inside a package is opened too.
std::string Liar::Falsified(const std::string& body) {
    if (body.starts_with("{") || body.starts_with("<")) return FalsifiedText(body);
    std::string falsified;
    net::KivFailMessage failure;
    if (net::TryKivRead(failure, [&] { falsified = FalsifiedPackage(body); }) ||
        net::TryKivRead(failure, [&] { falsified = FalsifiedBundle(body); })) {
        return falsified;
    }
    return FalsifiedRecord(body);
}

std::string Liar::FalsifiedPackage(const std::string& bytes) {
    net::KivPackage package(net::KivInput(BytesOf(bytes)).Open(), net::KivPackage::Versions::All);
    net::KivWriter writer(static_cast<net::KivDataType>(package.Header().DataType));
    package.ForEachCategory(
        [&](const auto& category) { writer.AddCategory(category.CategoryHashName, category.Count); });
    // Collected before anything is extracted, since the chance below depends on how many there
    // are.
    std::vector<net::KivResourceHeader> resources;
    package.ForEachResource([&](const auto& resource) {
        resources.push_back(resource);
        return true;
    });
    for (const net::KivResourceHeader& resource : resources) {
        std::string content(TextOf(package.Extract(resource)));
        // Aims at about two changed resources whatever the size of the package: ten give (10 + 1)
        // / 2 = 5, so one in five.
        if (OneIn(static_cast<int>(resources.size() + 1) / 2)) content = Falsified(content);
        writer.Add(resource.NameHash, BytesOf(content));
    }
    return std::string(TextOf(writer.Finish()));
}

std::string Liar::FalsifiedBundle(const std::string& bytes) {
    const auto bundle = engine::BundleFile::Read(bytes, "bundle");
    engine::BundleWriter writer;
    for (size_t i = 0; i < bundle->Entries().size(); ++i) {
        const engine::BundleFile::Entry& entry = bundle->Entries()[i];
        std::string content = bundle->Bytes(static_cast<int>(i));
        if (OneIn(4)) content = Falsified(content);
        // Type, name and place are kept, so the entry is still found and its false content gets
        // read.
        writer.Add(entry.Type, entry.Name, entry.Place, content);
    }
    return writer.Finish();
}

// The bytes don't tell their type, so each message type is tried until one reads them and writes
// back exactly the same. A record that fits none is returned unchanged.
std::string Liar::FalsifiedRecord(const std::string& record) {
    for (const engine::ClassInfo* type : MessageTypes()) {
        std::shared_ptr<void> value;
        storage::Bytes written;
        std::string error;
        if (!storage::JexoSerializer::TryDeserialize(*type, BytesOf(record), value, &error) || !value) continue;
        // The records of two modules may look alike.
        const bool isWritten = storage::JexoSerializer::TrySerialize(*type, value.get(), written, &error);
        if (!isWritten || TextOf(written) != record) continue;
        for (const engine::Field& field : type->fields) {
            // Comes before the falsification and for all records, since even an otherwise true one
            // may announce a file that was swapped.
            if (field.index >= 0) CorrectChecksums(field.type(), field.In(value.get()));
        }
        // Most records only get their checksums adjusted, so that the game isn't stopped by its
        // very first answers.
        if (OneIn(3)) {
            const engine::Field& field = Choose(_chance, type->fields);
            if (field.index >= 0) Falsify(field.type(), field.In(value.get()));
        }
        if (storage::JexoSerializer::TrySerialize(*type, value.get(), written, &error)) {
            return std::string(TextOf(written));
        }
    }
    return record;
}

// Changes a few attributes or members of a document.
std::string Liar::FalsifiedText(std::string text) {
    constexpr const char* Values[] = {"", "0", "-1", "1", "1e30", "2147483647", "-0.001", "true", "W", "#.", "#/x"};
    for (int changes = _chance.Range(1, 4); changes > 0; --changes) {
        // Looks for the next pair of quotes after a random point. In a="5" b="7" a start at 0
        // replaces the 5, but a start at 3, inside the value, takes the second and third quotes
        // and replaces what lies between the attributes. Without a pair this change is dropped.
        const size_t start = text.find('"', static_cast<size_t>(_chance.Range(0, static_cast<int>(text.size()))));
        const size_t end = start == text.npos ? text.npos : text.find('"', start + 1);
        if (end != text.npos) text.replace(start + 1, end - start - 1, Choose(_chance, Values));
    }
    return text;
}

// Changes one thing somewhere within a value.
void Liar::Falsify(const engine::ValueType& type, void* value) {
    // The limits of 32 and 64 bits, for sums and products that overflow.
    constexpr long long Numbers[] = {0, 1, -1, 100, INT32_MAX, INT32_MIN, UINT32_MAX, INT64_MAX, INT64_MIN};
    constexpr double Fractions[] = {0, -1, 1e-30, 1e30};
    const std::string texts[] = {"", "0", "-1", "{0}{1}", "../x", "W", std::string(3000, 'W')};
    using enum engine::ValueKind;
    if (type.kind == Class) {
        const auto& fields = type.describedClass().fields;
        // Choose needs at least one field.
        if (fields.empty()) return;
        const engine::Field& field = Choose(_chance, fields);
        Falsify(field.type(), field.In(value));
    } else if (type.kind == Pointer) {
        if (void* target = type.get(value); target && !OneIn(8)) {
            // Goes on into the target and only now and then drops it. A pointer that is already
            // null stays so.
            Falsify(type.element(), target);
        } else {
            type.clear(value);
        }
    } else if (type.kind == List) {
        const int count = static_cast<int>(type.count(value));
        // Empties the list or adds two elements, so 3 becomes 0 or 5. An empty list has no element
        // to go into and always ends here.
        if (count == 0 || OneIn(8)) return type.resize(value, static_cast<size_t>(OneIn(2) ? 0 : count + 2));
        // The element's type is known only at run time, so its address is counted in bytes.
        Falsify(type.element(), static_cast<char*>(type.data(value)) + _chance.Range(0, count) * type.element().size);
    } else if (type.kind == Map) {
        if (OneIn(8)) return type.clear(value);
        type.each(value, [&](const void*, const void* item) {
            // Each entry is decided on its own, so several may change or none. The visitor hands
            // out constant items, hence the cast.
            if (OneIn(2)) Falsify(type.element(), const_cast<void*>(item));
        });
    } else if (type.kind == String) {
        *static_cast<std::string*>(value) = Choose(_chance, texts);
    } else if (type.kind == Float) {
        type.WriteNumber(value, Choose(_chance, Fractions));
    } else if (type.kind == Integer || type.kind == Enum || type.kind == Bool) {
        type.WriteInteger(value, Choose(_chance, Numbers));
    }
}

// The game refuses a file that differs from its announcement.
void Liar::CorrectChecksums(const engine::ValueType& type, void* value) const {
    using enum engine::ValueKind;
    if (type.kind == Class) {
        for (const engine::Field& field : type.describedClass().fields) {
            CorrectChecksums(field.type(), field.In(value));
        }
    } else if (type.kind == Pointer) {
        if (void* target = type.get(value)) CorrectChecksums(type.element(), target);
    } else if (type.kind == List) {
        for (size_t i = 0; i < type.count(value); ++i) {
            CorrectChecksums(type.element(), static_cast<char*>(type.data(value)) + i * type.element().size);
        }
    } else if (type.kind == Integer) {
        // Cut to 32 bits, so that a checksum kept in a signed field, where it may be negative, is
        // found as well.
        const auto file = _files.find(static_cast<uint32_t>(type.ReadInteger(value)));
        if (file != _files.end()) type.WriteInteger(value, ChecksumOf(file->second));
    }
}

void PlayAgainstLiar(std::string_view seed, int taps) try {
    constexpr const char* Scenarios[] = {"water-sort",           "team-goal",  "world-map",         "book-story",
                                         "preparation",          "tournament", "postcard-pictures", "postcard-keys",
                                         "daily-challenge",      "awards",     "todays-goals",      "economy-2",
                                         "postcard-leaderboards"};
    // Everything random follows from the seed, so the same seed repeats the same choices.
    engine::Random chance(std::hash<std::string_view>()(seed));
    // Declared before the player and so destroyed after it, as the altered server refers to it.
    Liar liar(chance.Next());
    const char* name = Choose(chance, Scenarios);
    const auto scenario = desktop::Scenario::Load(Player::BuiltAssets(), name);
    bool isLying = true;
    // Setting the lowest bit keeps the seed from being zero.
    GamePlayer player({.Scenario = name, .Seed = chance.Next() | 1, .Begin = [&] {
                           desktop::Launch(scenario);
                           // Read anew at each launch, so the flag set below decides about the
                           // next session. The server is altered only after the launch.
                           if (isLying) liar.TakeOverServers();
                       }});
    // Kept across the restart, so the second session turns to buttons that the first has
    // neglected.
    std::map<std::string, int> tapped;
    for (int run = 0; run < 2; ++run) {
        player.Seconds(10);
        for (int tap = 0; tap < taps; ++tap) {
            const auto buttons = FindButtons(player);
            // Prefers the button tapped least, and the random part decides between equals: counts
            // of 0, 0 and 1 may become 0.8, 0.3 and 1.1, and the second is tapped.
            const auto times = [&](const Node* button) { return tapped[button->Path()] + chance.Value(); };
            const auto least = std::ranges::min_element(buttons, {}, times);
            // Without a button the game just gets another second.
            if (least != buttons.end()) {
                ++tapped[(*least)->Path()];
                player.Tap(player.Place(*least));
            }
            player.Seconds(1);
        }
        // Still true after the first session and false after the second, so of three launches the
        // last is honest.
        isLying = run == 0;
        player.Restart();
    }
    // Whatever the false answers left behind in the saved state must not keep the game from
    // reaching the gallery.
    PatientPlayer(player).GoToGallery();
} catch (const std::runtime_error& error) {
    // The new type is not a runtime_error, so a caller that takes those for refused input does not
    // pass over it.
    throw std::logic_error(error.what());  // nothing here may be refused
}

}  // namespace vellicor::tests
