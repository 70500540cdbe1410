/*
 * Holds a fixed table from a level's OrvilId to the ids of its listed pieces, where each id is a
 * number joined to the suffix of its row.
 */
#include "variants/soft_pieces/ContourlessPiecesMap.h"

#include <map>

namespace vellicor::variants {

namespace {

// The number 1 with the suffix "L7XtC" gives "1L7XtC". A number written twice would count once,
// since the ids form a set.
ContourlessPiecesMap::PieceIds Ids(const char* suffix, std::initializer_list<int> numbers) {
    ContourlessPiecesMap::PieceIds ids;
    for (const int number : numbers) ids.insert(std::to_string(number) + suffix);
    return ids;
}

}  // namespace

const ContourlessPiecesMap::PieceIds* ContourlessPiecesMap::PieceIdsFor(int orvilId) {
    // Built on the first call and kept until the program ends, so a returned pointer stays valid
    // and the resolver can hold it for a whole level. The rows need no order, but each OrvilId may
    // appear only once, as a map keeps a single row for a key.
    static const std::map<int, PieceIds> levels = {
        {16782, Ids("L7XtC", {1, 2, 6, 9, 10, 11, 13, 15, 22, 23})},
        {16783, Ids("N5PM2", {1, 7, 8, 10, 20, 30})},
        {16784, Ids("N5P43", {1, 2, 5, 6, 13, 18, 25, 26, 30})},
        {16803, Ids("N5P43", {1, 3, 4, 9, 10, 11, 29, 33})},
        {16786, Ids("N5PM2", {1, 2, 3, 20, 32, 33, 34})},
        {16787, Ids("N5PM2", {2, 5, 15, 22, 29, 44, 45})},
        {16788, Ids("N5PUA", {3, 4, 5, 6, 13, 27})},
        {16789, Ids("N5PUA", {2, 3, 11, 16, 28, 32, 34})},
        {16790, Ids("N5PcN", {6, 7, 11, 14, 19, 41})},
        {16791, Ids("N5PcN", {1, 11, 25, 26})},
        {16792, Ids("NQNic", {3, 4, 13, 22, 33, 38, 41})},
        {16804, Ids("N5PcN", {1, 4, 5, 9, 10, 18, 33})},
        {16794, Ids("N5PcN", {4, 5, 13, 14, 15, 17, 21, 32, 33})},
        {16795, Ids("Jy9Ku", {6, 16, 20, 25, 32, 33, 37})},
        {16796, Ids("N5PcN", {4, 5, 7, 13, 15, 16, 37, 39})},
        {16802, Ids("N5PcN", {1, 2, 10, 11, 16, 19, 23, 38})},
        {16798, Ids("N5PcN", {9, 11, 44, 55, 56})},
        {16799, Ids("Bv53t", {6, 9, 10, 22, 23, 29, 37})},
    };
    const auto found = levels.find(orvilId);
    return found == levels.end() ? nullptr : &found->second;
}

}  // namespace vellicor::variants
