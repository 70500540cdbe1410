/*
 * Feeds hand-written streams to NrbfGraph and checks the values it gives out. One test covers the
 * ways a value can be stored and what asking for the wrong thing does, the other the limit on what
 * a small stream may grow into.
 */
#include <gtest/gtest.h>

#include "storage/legacy/NrbfGraph.h"
#include "storage/serializer/RecordPlan.h"
#include "tests/storage/legacy/NrbfStream.h"

namespace vellicor::storage {
namespace {

TEST(NrbfGraph, ReadsInlineValuesAndArraysOfNumbers) {
    tests::NrbfStream s;
    s.Raw({5}).Put(1).Text("Month").Put(5).Text("State").Text("Days").Text("Boxed").Text("Key").Text("Self");
    s.Raw({4, 7, 2, 1, 2}).Text("State").Put(2).Raw({11}).Put(2);
    s.Raw({5}).Put(-3).Text("State").Put(1).Text("value__").Raw({0, 8}).Put(2).Put(4);
    // Days refers to an array that comes only afterwards, and Self to the object that holds it, so
    // the reader has to cope with references forward and in a circle.
    s.Reference(4).Raw({8, 7}).Put<int16_t>(-5).Raw({10}).Reference(1);
    s.Raw({15}).Put(4).Put(2).Raw({11}).Put<float>(0).Put<float>(0.5f).Raw({11});

    const NrbfGraph graph(s.Bytes);
    const NrbfValue month = graph.Root().As("Month");
    EXPECT_EQ(month["State"].Integer(), 4);
    EXPECT_EQ(month["Days"].Items().at(1).Real(), 0.5);
    EXPECT_EQ(month["Self"]["Self"]["Boxed"].Integer(), -5);
    EXPECT_TRUE(month["Key"].IsNull());
    // A field that isn't there can be asked further and ends in an empty text, while a wrong type
    // or class name throws.
    EXPECT_EQ(month["Missing"]["Deeper"].Text(), "");
    EXPECT_THROW(month["Days"].Text(), RecordError);
    EXPECT_THROW(month.As("Year"), RecordError);
}

TEST(NrbfGraph, ManyReferencesToOneLargeObjectAreRefused) {
    const auto handedOut = [](int references) {
        tests::NrbfStream s;
        s.Raw({16}).Put(1).Put(references);
        for (int i = 0; i < references; ++i) s.Reference(2);
        s.ByteArray(2, Bytes(5000)).Raw({11});
        const NrbfGraph graph(s.Bytes);
        size_t size = 0;
        for (const NrbfValue& item : graph.Root().Items()) size += item.ToBytes().size();
        return size;
    };
    // Ten references to 5000 bytes give 50,000 and pass. A thousand would give 5,000,000 from a
    // stream of about 10,000 bytes.
    EXPECT_EQ(handedOut(10), 50'000u);
    EXPECT_THROW(handedOut(1000), RecordError);
}

}  // namespace
}  // namespace vellicor::storage
