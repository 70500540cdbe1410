#pragma once

#include <string>
#include <vector>

#include "storage/Bytes.h"
#include "tools/assets/Document.h"

// A recipe is a JSON object that describes some bytes in one of these ways:
//
//     {"text": "as it is"}
//     {"file": "balance.json"}                    a file, by its path from the recipe
//     {"built": "levels/0/501/level.bundle"}      a file that the build has packed
//     {"catalogue": "pictures.json"}              a catalogue of levels, authored as assets/levels/catalogue/regular.json
//     {"recipe": "balance.json"}                  the recipe in that file, so that several entries can share it
//     {"record": "Class", "fields": {…}}          a binary record of a class that Records.cpp lists; where two have
//                                                 one name, write "namespace::Class"
//     {"kiv": {"name": recipe, …}}                a Kiv package of further recipes
//
// A Kiv package may also have
//
//     "encoding": "gzip" (the default), "raw", or "lz4", which only the providers of format 1.1 read
//     "categories": {"name": count, …}
//     "texts": {"key": {"en": "…", "de": "…", …}, …}   which make it a Marlo package; every language must be there
//     "keys": "string" (the default) or "hash"         how these texts are keyed
namespace vellicor::tools {

struct RecipeContext {
    std::string Place;                   // the recipe's file
    std::string BuiltFolder;             // where "built" looks
    std::vector<std::string> Languages;  // the game's; the first is the default
};

// Throws Mistake with the file and line of what is wrong.
storage::Bytes PackRecipe(const Json& recipe, const RecipeContext& context);

}  // namespace vellicor::tools
