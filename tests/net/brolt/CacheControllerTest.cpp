/*
 * Checks the files that the resource cache keeps on disk: their format, repair, expiration and the
 * conversion of older ones. A resource is a file under its id, with its metadata beside it under
 * the same name plus .qmf, and the tests damage or plant either with Put. Some tests use a
 * CacheController directly. The others go through the provider, which answers with a cached copy
 * first and updates it afterwards, so an update shows in the next Fetch.
 */
#include "engine/Log.h"
#include "net/brolt/BroltAnalytics.h"
#include "tests/net/brolt/BroltTest.h"
#include "tests/support/Files.h"
#include "tests/support/Kill.h"

namespace vellicor::net {
namespace {

using storage::JexoSerializer;
using testing::ElementsAre;

struct CacheControllerTest : BroltTest {
    static void Put(const std::string& name, std::string_view content) {
        std::filesystem::create_directories(std::filesystem::path(FileOf(name)).parent_path());
        WriteWholeFile(FileOf(name), BytesOf(content));
    }
    static std::string Packed(const auto& record) { return std::string(TextOf(JexoSerializer::Serialize(record))); }
};

// Compares with fixed bytes, because writing and reading back would still succeed if both sides
// changed together and could no longer read stored files.
TEST_F(CacheControllerTest, RecordsHaveTheBytesThatOtherVersionsWrote) {
    EXPECT_EQ(JexoSerializer::Serialize(CachedResourceMetaV2{"abc", 0, "", 7}),
              (Bytes{1, 1,   0, 1,   0, 19,  0, 0, 0, 10,  0,   29,  0, 0, 0, 15, 0, 0, 0, 1, 4, 1, 208,
                     2, 204, 3, 208, 4, 205, 1, 3, 0, 'a', 'b', 'c', 0, 0, 0, 0,  0, 0, 7, 0, 0, 0}));
    auto descriptionOf = [](const auto& record) {
        Bytes bytes = JexoSerializer::Serialize(record);
        // The byte at 9 is taken as the length of the part that starts at 19, which works for
        // lengths below 256.
        return Bytes(bytes.begin() + 19, bytes.begin() + 19 + bytes[9]);
    };
    EXPECT_EQ(descriptionOf(CoordResponseModelV2{}), (Bytes{2, 3, 1, 209, 208, 2, 200, 3, 3, 3, 1, 1, 209, 208}));
    EXPECT_EQ(descriptionOf(ResourcesResponseModelV2{}),
              (Bytes{4, 1, 1, 209, 5, 5, 5, 1, 208, 2, 208, 3, 208, 4, 204, 5, 205}));
}

TEST_F(CacheControllerTest, ADamagedCopyIsDeletedAndDownloadedInTheSameCall) {
    Begin();
    for (const char* file : {"a", "a.qmf"}) {
        // Makes sure that both files are intact, so that each round damages just one of them.
        Fetch("a");
        Put(file, "rot");
        EXPECT_THAT(Fetch("a"), ElementsAre("got ay")) << file;
        // An empty tag means that the provider had no usable copy to name and asked for a new one.
        EXPECT_EQ(Asked.back(), "a=");
    }
}

TEST_F(CacheControllerTest, AReadRightAfterAWriteFindsTheWholeEntry) {
    auto cache = std::make_shared<CacheController>();
    Bytes large(3'000'000, 7);
    cache->CacheResource("a", large, {.Crc = CrcCalculator::GetCrc(large)}, [](bool) {});
    // No frame runs between the write and the read, so the entry still counts as being written
    // when it is asked for.
    EXPECT_TRUE(cache->IsCachingResource("a"));
    ResourceBytes read;
    cache->ProvideResourcesAsDictionary({"a", "b"}, 0, [&](ResourceBytes bytes) { read = std::move(bytes); });
    Frames(1);
    EXPECT_TRUE(read == (ResourceBytes{{"a", large}}));
    EXPECT_FALSE(cache->IsCachingResource("a"));
}

TEST_F(CacheControllerTest, IdsThatAreNoPlaceForAResourceAreRefused) {
    auto cache = std::make_shared<CacheController>();
    Put("../outside", "mine");
    for (std::string id : {"", "coord", "coord/a", "a.qmf", "../outside", "/etc/hostname", "a//b"}) {
        // Starts as true, so the check fails unless the refusal comes within the call, before a
        // frame runs.
        bool isCached = true;
        cache->CacheResource(id, {1}, {}, [&](bool result) { isCached = result; });
        cache->ClearCachedResource(id);
        EXPECT_FALSE(isCached || cache->IsResourceCached(id)) << id;
    }
    Frames(1);
    EXPECT_EQ(TextOf(ReadWholeFile(FileOf("../outside"))), "mine");
    EXPECT_THAT(TakeFailures(), testing::Contains("invalid_value a.qmf: Resource can't have format .qmf"));
}

TEST_F(CacheControllerTest, AFullDiskIsOnePlainLineHoweverManyWritesFail) {
    Texts printed;
    int listener = App->GetLog().Listen([&](const std::string& text, const std::string&, LogKind kind) {
        if (kind != LogKind::Info) printed.push_back(text);
    });
    for (const char* id : {"a", "b"}) {
        DoSafely(BroltReason::write_exception, id, [] { throw std::system_error(ENOSPC, std::generic_category()); });
    }
    Frames(1);
    App->GetLog().Unlisten(listener);
    EXPECT_THAT(printed, ElementsAre(testing::StartsWith("the disk is full")));
    EXPECT_THAT(TakeFailures(), testing::SizeIs(2));
}

TEST_F(CacheControllerTest, AnUpdateThatDoesNotFitOnTheDiskLeavesTheOlderCopy) {
    Begin();
    Fetch("a");
    Served["a"] = "new";
    tests::FailSaves(ENOSPC);
    Fetch("a");
    tests::FailSaves(0);
    SetOnline(false);
    EXPECT_THAT(Fetch("a"), ElementsAre("got ay"));
    SetOnline(true);
    // Still answers ay, as the update to new is stored only after the answer.
    Fetch("a");
    EXPECT_THAT(Fetch("a"), ElementsAre("got new"));
}

TEST_F(CacheControllerTest, AKillWithinAnUpdateLeavesACopyAndTheNextStartUpdatesIt) {
    // Each pass gives FailSaves another count, from 0 to 4, to move the failure through the
    // update. From the second pass on, the copy left by the pass before is new and is first
    // brought back to old.
    for (int saves = 0; saves < 5; ++saves) {
        SCOPED_TRACE(saves);
        Served["a"] = "old";
        Begin();
        Fetch("a");
        Served["a"] = "new";
        tests::FailSaves(EIO, saves);
        Fetch("a");
        tests::FailSaves(0);

        // Drops the provider and what it holds in memory, so that the files alone decide what the
        // offline Fetch finds.
        Restart();
        SetOnline(false);
        Begin();
        EXPECT_THAT(Fetch("a"), ElementsAre(testing::AnyOf("got old", "got new")));
        SetOnline(true);
        Fetch("a");
        // Reads the file, since the text that Fetch returns may be the copy from before its
        // update.
        EXPECT_EQ(tests::ReadText(*Resources->GetResourcePath("a")), "new");
    }
}

TEST_F(CacheControllerTest, WhatStaysUnusedExpiresAtTheNextStart) {
    Served["d"] = "dee";
    Expiration = 60;
    Begin();
    for (const char* id : {"a", "b", "pack/c", "d"}) Fetch(id);
    Fetch("d");  // the server confirms it, which ends its expiration
    // With 60 seconds to live, a goes unused for over 70 and expires, while b is used again after
    // these 40 and has waited only a little over 30 at the restart.
    Time->Pass(40);
    SetOnline(false);
    Fetch("b");
    Time->Pass(30);
    Restart();
    Begin();
    EXPECT_FALSE(std::filesystem::exists(FileOf("a")) || std::filesystem::exists(FileOf("a.qmf")));
    for (const char* id : {"b", "pack/c", "d"}) EXPECT_TRUE(Resources->IsResourceCached(id)) << id;
}

TEST_F(CacheControllerTest, AnOldCacheIsConvertedOnceEvenIfThatWasInterrupted) {
    for (const char* id : {"pack/old", "done", "empty", "null"}) Put(id, "bytes");
    Put("pack/old.qmf", R"({"ETag": "t1", "ExpirationSeconds": 5, "LastAccessTimeUtc": "03/14/2026 10:00:00"})");
    // Already in the new format, as if an earlier conversion had stopped after this file.
    Put("done.qmf", Packed(CachedResourceMetaV2{"t2"}));
    Put("empty.qmf", "");
    Put("null.qmf", "null");
    Put("coord", R"({"cdn": ["http://old"]})");
    auto cache = std::make_shared<CacheController>();
    Frames(1);

    EXPECT_EQ(cache->GetCachedResourceMeta("pack/old")->ExpirationSeconds, 5);
    EXPECT_EQ(cache->GetCachedResourceMeta("done")->ETag, "t2");
    EXPECT_FALSE(std::filesystem::exists(FileOf("empty.qmf")) || std::filesystem::exists(FileOf("null.qmf")));
    EXPECT_EQ(TextOf(*cache->GetCoordsContent()), Packed(CoordContentResponseModelV2{{"http://old"}}));
    EXPECT_THAT(TakeFailures(),
                testing::AllOf(testing::SizeIs(2), testing::Each(testing::StartsWith("migration_exeption"))));

    // Another conversion would delete this file again, as the first one did.
    Put("empty.qmf", "");
    std::make_shared<CacheController>();
    EXPECT_TRUE(std::filesystem::exists(FileOf("empty.qmf")));
}

TEST_F(CacheControllerTest, AnUnreadableCoordinatorFileIsDropped) {
    Put("migrated_to_binary.qmf", "");
    Put("coord", "rot");
    // Online, a fresh answer from the coordinator could be stored under the same name and hide
    // that the unreadable file was dropped.
    SetOnline(false);
    Begin();
    EXPECT_FALSE(std::filesystem::exists(FileOf("coord")));
    EXPECT_THAT(TakeFailures(), ElementsAre(testing::StartsWith("parse_error coord")));
}

}  // namespace
}  // namespace vellicor::net
