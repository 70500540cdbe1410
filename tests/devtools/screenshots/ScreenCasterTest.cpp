/*
 * Plays the screen caster with made-up instructions and compares the files it writes and the order
 * in which it calls back. Described builds an instruction that notes each showing and hiding in a
 * diary, and ScreenCasterRun plays two of them in a small player, then reads the files with
 * CastFiles. CastParameters stands for what would be passed in from outside. The last test needs
 * no caster: it turns an instruction into actions and runs them one by one.
 */
#include <gmock/gmock.h>

#include "devtools/screenshots/AdbParametersManager.h"
#include "devtools/screenshots/ScreenCaster.h"
#include "devtools/screenshots/casters/EventCasters.h"
#include "tests/devtools/screenshots/CastFiles.h"
#include "tests/support/Player.h"

namespace vellicor::devtools {
namespace {

// Notes every call in `diary`. The element "skip" is skipped.
IterationDescription Described(std::string name, std::vector<std::string> elements, std::string& diary) {
    // The elements have to be exactly std::string, as any_cast throws on anything else.
    const auto text = [](const std::any& element) { return std::any_cast<std::string>(element); };
    // The diary is held by reference inside the callbacks, so it must outlive the instruction.
    const auto noting = [&diary, text](const char* sign) {
        return [&diary, text, sign](const std::any& element) {
            diary += sign + text(element) + " ";
            return NextFrame();
        };
    };
    return {.Name = name,
            .AdbFilterName = name,
            .List = std::vector<std::any>(elements.begin(), elements.end()),
            .ActivateObject = noting("+"),
            .DisableObject = noting("-"),
            .GetScreenName = text,
            .SkipCondition = [text](const std::any& element) { return text(element) == "skip"; }};
}

JsonValue CastParameters(const char* mode, const char* localizations, const char* screens) {
    JsonValue parameters;
    parameters["screencaster"] = "on";
    parameters["mode"] = mode;
    parameters["localizations"] = localizations;
    parameters["screens"] = screens;
    return parameters;
}

// Members are built in this order, so the player is up before the caster is added to a node.
struct ScreenCasterRun {
    tests::Player Player{{.Scale = 0.1f, .Begin = [] {}}};
    Ref<ScreenCaster> Caster = IteratorListener::Instantiate()->GetNode()->Add<ScreenCaster>();
    std::string Diary;

    CastFiles Play(const JsonValue& parameters) {
        Caster->ScreencastAllScenes(
            {Described("shop", {"a/b", "skip", "a/b"}, Diary), Described("x{0}y", {"1"}, Diary)}, {"en", "de"},
            [this](const std::string& code) { Diary += code + ": "; }, parameters, [this] { Diary += "done"; });
        // Nothing here waits for the end of the run, so this number has to cover the longest case.
        Player.Frames(80);
        return CastFiles::Read();
    }
};

TEST(ScreenCasterTest, EachModeLaysOutItsFolderAndPacksIt) {
    // "none" puts all into one folder and counts on through the languages: the skipped element
    // takes no number, so German begins with 4. "screen" makes a folder for each screen, and the
    // second "a/b" gets the prefix "1. ". "locale" makes a folder for each language. There "ALL"
    // inside a list is a plain code, "../up" loses its slash, and the empty entry after the last
    // comma lands in the main folder. The element replaces {0}, or else follows the name. Screens
    // that match nothing still leave an archive.
    const std::pair<JsonValue, std::set<std::string>> cases[] = {
        {CastParameters("none", "all", "ALL"),
         {"1.shopa_b_en.jpg", "2.shopa_b_en.jpg", "3.x1y_en.jpg", "4.shopa_b_de.jpg", "5.shopa_b_de.jpg",
          "6.x1y_de.jpg"}},
        {CastParameters("screen", "all", "shop,other"),
         {"shopa_b/en.jpg", "shopa_b/de.jpg", "1. shopa_b/en.jpg", "1. shopa_b/de.jpg"}},
        {CastParameters("locale", "ALL,../up,", "x{0}y"), {"ALL/1.x1y.jpg", ".._up/1.x1y.jpg", "1.x1y.jpg"}},
        {CastParameters("locale", "all", "other"), {}},
    };
    for (const auto& [parameters, pictures] : cases) {
        SCOPED_TRACE(parameters.ToText());
        ScreenCasterRun run;
        const CastFiles files = run.Play(parameters);
        EXPECT_EQ(files.Folder.filename(), "Screencast_14-03-2026-10-00");
        EXPECT_EQ(files.Pictures, pictures);
        EXPECT_EQ(files.Archived, pictures);
        EXPECT_FALSE(run.Caster);
    }
}

TEST(ScreenCasterTest, ASkippedElementIsShownButNotHidden) {
    ScreenCasterRun run;
    run.Play(CastParameters("none", "fr,it", "shop"));
    // The languages come from the parameters, even though the caster was offered only "en" and
    // "de".
    EXPECT_EQ(run.Diary, "fr: +a/b -a/b +skip +a/b -a/b it: +a/b -a/b +skip +a/b -a/b done");
}

TEST(ScreenCasterTest, WrongParametersWriteNothing) {
    ScreenCasterRun run;
    // Absent parameters are reported before wrong values: the second case names "screens",
    // although its mode "x" is unknown as well. The third shows that the mode minds upper and
    // lower case.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"screencaster": "on"})", "mode"},
        {R"({"screencaster": "on", "mode": "x", "localizations": "all"})", "screens"},
        {R"({"screencaster": "on", "mode": "None", "localizations": "all", "screens": "all"})", "mode"},
    };
    for (const auto& mistake : cases) {
        EXPECT_THAT([&] { run.Play(JsonValue::Parse(mistake.first)); },
                    testing::Throws<ScreencasterException>(
                        testing::Field(&ScreencasterException::InvalidParameter, mistake.second)));
    }
    // Anything but "on" is no mistake, but starts nothing, so not even "done" is noted.
    run.Play(JsonValue::Parse(R"({"screencaster": "yes"})"));
    EXPECT_EQ(run.Diary, "");

    ExpectLogged("'..' can't name a screenshot");
    EXPECT_EQ(run.Play(CastParameters("locale", "..", "all")).Folder, "");
    // The language was already switched when the name was refused, and no element was shown after
    // that.
    EXPECT_EQ(run.Diary, "..: ");
}

TEST(ScreenCasterTest, TheWorldMapShowsAnElementBeforeItSkipsIt) {
    tests::Player player{{.Begin = [] {}}};
    const auto play = [](auto convert) {
        std::string diary;
        const auto context = std::make_shared<IterationContext>();
        const auto info = std::make_shared<IterationInfo>(context);
        // After each action the name of the wanted picture is read, so the brackets show at which
        // step it would be taken.
        for (const Action& action : convert(*context, Described("", {"a", "skip", "b"}, diary))) {
            action();
            diary += info->ScreenName == NoPicture ? "" : "[" + info->ScreenName + "] ";
        }
        return diary;
    };
    EXPECT_EQ(play(EventScreenCaster::InstructionToActions), "+a [a] -a +b [b] -b ");
    EXPECT_EQ(play(WorldMapScreenCaster::InstructionToActions), "+a [a] -a +skip +b [b] -b ");
}

}  // namespace
}  // namespace vellicor::devtools
