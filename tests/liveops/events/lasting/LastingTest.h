#pragma once

#include <fmt/format.h>

#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "liveops/events/preparation/EventPreparationController.h"
#include "storage/serializer/JexoSerializer.h"
#include "tests/liveops/events/kit/KitTest.h"

namespace vellicor::events {

// Two chapters of six levels, of six steps of 100 points, and of five pieces of 10 coins. The second item of a
// chapter's six opens no piece. A level pays 10, or 25 in mode 4; the player starts with 3, and the book is worth two
// hints.
bookstory::SegmentBalance SampleBookSegment(int chapters = 2);
// Six levels with rewards at the third and the sixth, and steps of 10, 20 and 5. It pays like the book.
preparation::SegmentBalance SampleFeastSegment();

// A game that plays all modes: it has A/B variants, counts levels and points, and gives rewards.
struct LastingHost : SampleHost {
    uint32_t Variant = 0;
    bool OpensWindows = true;
    EventPlayRequest Request;  // the last one
    Action OnPopupsOffered;

    int GetSegment() override { return Segment; }
    uint32_t GetActiveVariant(uint32_t) override { return Variant; }
};

// Runs the story book or the preparation on the real framework, with small packages and screens that only take notes.
class LastingTest : public KitTest {
protected:
    enum class Kind { Book, Feast };
    using Files = std::map<std::string, storage::Bytes>;
    using Assets = std::map<std::string, std::string>;  // XML, by name

    static constexpr int CountedMode = 0, RichMode = 4, IgnoredMode = 6;
    static constexpr uint32_t AwardId = 1030001, BetterAwardId = 1030002;

    ~LastingTest() override { Type.reset(); }

    // Begins anew on Monday noon, with a type that has never run.
    void Begin(Kind kind, LevelsMode mode = LevelsMode::AnyLevel);
    bool Reopen();   // the type, as the next start of the game would; returns whether it asks for a fresh configuration
    void Restart();  // and configures it as before

    // An event of seven days from Monday on, of the packages below as they are now.
    MasterConfigEvent Config(uint32_t id = Id);
    MasterConfigEventPackage ServeLevels();
    MasterConfigEventPackage ServeBundle(EventPackageType type, const Assets& assets);
    void Configure(std::vector<MasterConfigEvent> configs);  // and waits for their downloads
    // Begins, starts an event and shows its banner. The host's log and the reports are empty afterwards.
    void Launch(Kind kind, LevelsMode mode = LevelsMode::AnyLevel, const Action& prepare = {});
    // Plays a scene for the book and for the preparation, and returns what it says of them.
    Words ForBoth(const std::function<std::string(Kind)>& scene) { return {scene(Kind::Book), scene(Kind::Feast)}; }

    template <class Record>
    void Put(const std::string& name, const Record& record) {
        Levels[name] = storage::JexoSerializer::Serialize(record);
    }
    void PutBalance(const std::string& name, LevelsMode mode);

    std::shared_ptr<LastingEvent> Current(uint32_t id = Id) const { return Type->Processor().GetEvent(id); }
    bookstory::BookStoryEvent& Book() const { return dynamic_cast<bookstory::BookStoryEvent&>(*Ref(Current().get())); }
    preparation::PreparationEvent& Feast() const {
        return dynamic_cast<preparation::PreparationEvent&>(*Ref(Current().get()));
    }
    std::string Standing(uint32_t id = Id) const;  // the cached state
    Words Records() const;                         // the folders that hold a record of an event
    Words Reports(const std::string& prefix, const Words& parameters);

    void Hear(LevelMoment moment, int mode = CountedMode, uint32_t points = 0, const AnyLevelResult& result = {});
    void Win(int levels = 1);  // of the main game
    void WinOwnLevel();        // asks for the next one, and plays it
    void Complete();           // in the mode AnyLevel
    bool ShowPopup() {
        return Type->TryShowPopup([this] { Game->Note("done"); });
    }

    Assets Banner, Resources;
    Files Levels;
    std::shared_ptr<LastingHost> Game;
    std::shared_ptr<LastingController> Type;
    std::vector<MasterConfigEvent> Configs;
    bool ReportsCountedLevels = false;
    SubControllerClient& Client() const { return *_client; }

private:
    std::shared_ptr<LastingController> NewController() const;

    Kind _kind = Kind::Book;
    std::shared_ptr<platform::IConfigController> _switches;
    std::shared_ptr<IEventsAdapterRewards> _rewards;
    std::shared_ptr<SubControllerClient> _client;
    std::shared_ptr<SubControllerStartConditions> _conditions;
};

}  // namespace vellicor::events
