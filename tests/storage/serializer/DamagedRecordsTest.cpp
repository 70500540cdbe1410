/*
 * Feeds the serializer thousands of damaged records and checks that it either refuses them or
 * reads them without making far more objects than the bytes justify. The damage comes from seeded
 * random numbers, so a failing seed can be run again, though damage also builds on the seeds
 * before it within a round. Each damaged record is read once into the class that wrote it and once
 * into a class that skips its fields, as these are different paths through the reader.
 */
#include <gtest/gtest.h>

#include <map>
#include <random>

#include "storage/serializer/JexoSerializer.h"

namespace vellicor::storage {
namespace {

// Contains itself, and counts how many of it a reader makes.
struct Tree {
    // Copies aren't counted, just trees made from nothing, as a reader makes them.
    Tree() { ++Made; }
    Tree(const Tree&) = default;
    Tree& operator=(const Tree&) = default;

    std::string Name;
    std::vector<Tree> Children;
    std::map<std::string, Tree> Named;
    std::vector<uint64_t> Numbers;
    std::map<int16_t, std::vector<std::string>> Notes;

    static inline size_t Made = 0;

    static void Describe(auto& fields) {
        fields.template Class<Tree>(ClassId(1), ContainerId(1));
        fields("Name", &Tree::Name, At(1));
        fields("Children", &Tree::Children, At(2));
        fields("Named", &Tree::Named, At(3));
        fields("Numbers", &Tree::Numbers, At(4), Array);
        fields("Notes", &Tree::Notes, At(5));
    }
};

// The same fields without the class's knowledge of them: everything is passed over.
struct Passer {
    int Unknown = 0;
    static void Describe(auto& fields) {
        fields.template Class<Passer>(ClassId(1), ContainerId(1));
        // Place 77 isn't among the places 1 to 5 of Tree, so no stored field matches.
        fields("Unknown", &Passer::Unknown, At(77));
    }
};

Tree SampleTree() {
    Tree leaf;
    leaf.Name = "leaf";
    leaf.Numbers = {1, 2};
    Tree tree;
    tree.Name = "tree \u00E9";
    tree.Children = {leaf, leaf};
    // Adds a third level, so that damage can also hit nested counts.
    tree.Children[1].Children = {leaf};
    tree.Named["one"] = leaf;
    tree.Notes[-3] = {"a", "long enough to need memory of its own", ""};
    return tree;
}

class Damage {
public:
    explicit Damage(uint32_t seed) : _random(seed) {}

    void Apply(Bytes& bytes) {
        // One to four changes, each applied to the result of the one before.
        for (size_t times = 1 + Below(4); times > 0 && !bytes.empty(); --times) Once(bytes);
    }

private:
    size_t Below(size_t limit) { return limit == 0 ? 0 : _random() % limit; }

    void Once(Bytes& bytes) {
        static constexpr uint8_t Telling[] = {0, 1, 2, 3, 127, 199, 200, 201, 208, 209, 210, 211, 212, 215, 255};
        size_t at = Below(bytes.size());
        auto place = bytes.begin() + static_cast<ptrdiff_t>(at);
        switch (Below(6)) {
            case 0:
                *place ^= static_cast<uint8_t>(1u << Below(8));
                break;
            // Two of the six cases lead here, so overwriting a byte is twice as likely as any
            // other damage.
            case 1:
            case 2:
                *place = Telling[Below(std::size(Telling))];
                break;
            case 3:
                // Below() stays under its limit, so at least one byte survives from this place on.
                bytes.erase(place, place + static_cast<ptrdiff_t>(Below(bytes.size() - at)));
                break;
            case 4:
                bytes.insert(place, 1 + Below(300), Telling[Below(std::size(Telling))]);
                break;
            default: {
                // Copied first, because a vector can't insert a range of its own elements into
                // itself.
                Bytes copy(place, place + static_cast<ptrdiff_t>(Below(bytes.size() - at)));
                bytes.insert(bytes.begin() + static_cast<ptrdiff_t>(Below(bytes.size())), copy.begin(), copy.end());
            }
        }
    }

    std::mt19937 _random;
};

TEST(DamagedRecords, AreReadOrRefusedWithinTheirMeans) {
    const Bytes whole = JexoSerializer::Serialize(SampleTree());
    size_t readable = 0;
    Bytes bytes;
    for (uint32_t seed = 0; seed < 10'000; ++seed) {
        // Damage adds up over a few rounds, where it leaves anything.
        if (seed % 4 == 0 || bytes.size() < 20) bytes = whole;
        Damage(seed).Apply(bytes);
        Tree::Made = 0;
        std::shared_ptr<Tree> tree;
        bool read = JexoSerializer::TryDeserialize(bytes, tree);
        // A damaged count may claim thousands of elements that aren't there. For 100 bytes the
        // limit is 16 * 100 + 4096 = 5696 trees.
        ASSERT_LE(Tree::Made, 16 * bytes.size() + 4096) << "seed " << seed;
        std::shared_ptr<Passer> passer;
        JexoSerializer::TryDeserialize(bytes, passer);
        if (!read) continue;
        ++readable;
        // Damaged bytes may be readable without being what the serializer itself would write, so
        // the comparison starts with the record as written again.
        Bytes again = JexoSerializer::Serialize(*tree);
        ASSERT_EQ(JexoSerializer::Serialize(*JexoSerializer::Deserialize<Tree>(again)), again) << "seed " << seed;
    }
    // Guards the test itself: if nearly all records were refused, the checks above would hardly
    // run.
    EXPECT_GT(readable, 300u);
}

}  // namespace
}  // namespace vellicor::storage
