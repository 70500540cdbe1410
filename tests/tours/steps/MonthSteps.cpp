/*
 * Plays day after day with one Days object that the tour keeps between steps, and weighs what a
 * freshly started game takes. Each played day adds to the ledger's books and to the record of
 * events seen, and the all-events step reads that record, so it belongs after the played days.
 * Weighing keeps its own first result in the tour and holds later ones against it.
 */
#include <GLES3/gl3.h>
#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <set>

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

#include "engine/drawing/Renderer.h"
#include "liveops/adapters/events/EventTypes.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/SubControllerEventsProcessor.h"
#include "liveops/events/kit/KitController.h"
#include "tests/touring/EverydayPlayer.h"
#include "tests/touring/Ledger.h"
#include "tests/touring/Step.h"

namespace vellicor::tests {
namespace {

// ---- The days ----

// One person's days with the game, and the books of what they bring.
class Days {
public:
    // The hook holds the address of this object, so a Days must stay where it was built. It lets
    // the ledger note the promises before the player presses.
    explicit Days(Tour& tour) : _tour(tour), _player(tour) {
        _player.BeforePress = [this] { _ledger.NotePromises(); };
    }

    // In every third night the game is closed, and the next day has time for a picture. Otherwise it stays in the
    // background.
    void PlayNext() {
        using enum Ledger::Since;
        // The count is read before it is raised, so days 0, 3 and 6 are long ones with a picture.
        // Day 0 follows no night, day 3 comes after days=1, and days 1 and 2 come after 86400
        // seconds away, which is also one day.
        const bool isLongDay = _count % 3 == 0;
        if (_count++ > 0) _tour.Take({isLongDay ? "days=1" : "away=86400"});
        _player.GoToGallery();
        // The books are balanced after the pause, after the picture and after the event, so a
        // difference shows up next to the part of the day that caused it.
        _ledger.Balance(Pause);
        NoteEvents();
        if (isLongDay) {
            _player.PlayNextPicture();
            _ledger.Balance(Picture);
        }
        const std::string banner = LeastVisited(_player.Banners());
        // The count has already been raised, so the first day is stored as 1. That keeps 0 free
        // for banners that were never followed.
        _lastVisits[banner] = _count;
        _player.Follow(banner);
        _ledger.Balance(Event);
    }

    // The events are noted once more first, so that the running ones are up to date. An event is
    // over when it is in the record but no longer runs, and a type without such an event fails the
    // step.
    void ExpectAllEvents() {
        _player.GoToGallery();
        NoteEvents();
        for (const adapters::HostedEventType& type : adapters::EventTypes().Rows) {
            const bool isAnyOver = std::ranges::any_of(
                _events, [&](const auto& event) { return event.second == type.Id && !_running.contains(event.first); });
            if (!isAnyOver) throw std::runtime_error(fmt::format("no event of type {} has begun and ended", type.Id));
        }
    }

private:
    std::string LeastVisited(const std::vector<std::string>& banners) {
        // A banner that is new to the map gets 0 and so goes before those already visited. With
        // last visits 4, 2 and none, the third is chosen; among equals the first in the list wins.
        // The list must hold at least one banner.
        return *std::ranges::min_element(banners, {}, [this](const auto& banner) { return _lastVisits[banner]; });
    }

    void NoteEvents() {
        // What runs is collected afresh each time, while the record of events only grows. The
        // difference between the two tells which events have ended.
        _running.clear();
        for (const auto& type : events::EventsController::Instance()->EventsProcessor().EnabledSubs()) {
            // The cast is to a reference, so an enabled sub-controller of another kind throws
            // std::bad_cast rather than being passed over.
            for (const auto& event : dynamic_cast<events::KitController&>(*type).KitEvents()) {
                if (!event->IsActive() || !event->IsCanShowFullUi()) continue;
                _running.insert(event->EventId());
                _events[event->EventId()] = type->EventTypeId();
            }
        }
    }

    Tour& _tour;
    EverydayPlayer _player;
    Ledger _ledger;
    int _count = 0;
    std::map<std::string, int> _lastVisits;  // of the banners
    std::map<uint32_t, uint32_t> _events;    // all that have run, with their types
    std::set<uint32_t> _running;
};

void PlayDays(Tour& tour, StepValue count) {
    // The same Days comes back at every turn and in later steps, so play-days=2 followed by
    // play-days=3 goes on with the third day.
    for (int day = 0; day < NumberOf(count); ++day) tour.Memory<Days>().PlayNext();
}

// ---- What the game takes ----

struct Load {
    double Memory = 0, Disk = 0;  // megabytes
    int Textures = 0;
};

double UsedMegabytes() {
#if __has_feature(address_sanitizer)
    // Only a build with the address sanitizer can count the allocated bytes. In other builds both
    // readings are 0, and the memory limit is then always kept.
    return static_cast<double>(__sanitizer_get_current_allocated_bytes()) / 1e6;
#else
    return 0;
#endif
}

// The gallery keeps the small picture of each finished level, and the device cuts its logs by itself.
double StoredMegabytes(const std::filesystem::path& folder) {
    double bytes = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        const bool isMeantToGrow = file.path().filename() == "preview.bundle" || file.path().extension() == ".log";
        if (file.is_regular_file() && !isMeantToGrow) bytes += static_cast<double>(file.file_size());
    }
    return bytes / 1e6;
}

// The game is stopped before the first reading, so its memory is the growth from there to the open
// gallery. The textures are counted after a draw by trying the names 1 to 999; a name that OpenGL
// doesn't know as a texture adds 0.
Load LoadOfFreshGame(Tour& tour) {
    tour.Stop();
    const double withoutGame = UsedMegabytes();
    tour.Start();
    EverydayPlayer(tour).GoToGallery();
    Load load{UsedMegabytes() - withoutGame, StoredMegabytes(tour.DataFolder())};
    App().GetRenderer().Draw();
    for (GLuint id = 1; id < 1000; ++id) load.Textures += glIsTexture(id);
    return load;
}

// Empty until the first weighing. The constructor takes a tour, as that of Days does, because both
// are kept in the tour's memory.
struct FirstLoad : std::optional<Load> {
    explicit FirstLoad(Tour&) {}
};

// Which previews and live events are in memory differs from day to day.
void WeighGame(Tour& tour, StepValue) {
    // The reference is taken before the restart and used after it, so it relies on the tour's
    // memory outliving the game.
    auto& first = tour.Memory<FirstLoad>();
    const Load now = LoadOfFreshGame(tour);
    // The first weighing is compared with itself and passes. Later ones are held against the first
    // and not the one before, so slow growth adds up: from 40 MB of memory, 47.9 passes and 48
    // fails.
    if (!first) first.emplace(now);
    if (now.Memory < first->Memory + 8 && now.Disk < first->Disk + 5 && now.Textures < first->Textures + 5) return;
    throw std::runtime_error(
        fmt::format("memory went from {:.1f} to {:.1f} MB, the disk from {:.1f} to {:.1f} MB, and {} "
                    "textures became {}",
                    first->Memory, now.Memory, first->Disk, now.Disk, first->Textures, now.Textures));
}

const Steps MonthSteps(
    "A long time",
    {
        {"play-days=COUNT", "plays a little of whatever is on, on so many days in a row", PlayDays},
        {"all-events", "expects that on these days an event of every type has begun and ended",
         [](Tour& tour, StepValue) { tour.Memory<Days>().ExpectAllEvents(); }},
        {"weigh", "restarts the game; it must take no more memory, textures and disk than the first time", WeighGame},
    });

}  // namespace
}  // namespace vellicor::tests
