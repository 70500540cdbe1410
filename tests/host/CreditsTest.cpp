/*
 * Reads the credits table of the readme and expects each name in its second column to stand
 * somewhere in the game's page of licences.
 */
#include <gtest/gtest.h>

#include <regex>
#include <sstream>

#include "tests/support/Files.h"

namespace vellicor::host {
namespace {

TEST(CreditsTest, ThePageOfLicencesNamesAllThatTheReadmeCredits) {
    const std::string readme = tests::ReadText("README.md");
    const std::string page = tests::ReadText("assets/templates/host/credits.xml");
    // Names end at commas and semicolons, so "A, B; C" gives A, B and C.
    const std::regex row(R"(\| [^|]+ \| ([^|]+) \|.*)"), name("[^,; ][^,;]*");
    std::istringstream lines(readme.substr(readme.find("## Credits")));
    int names = 0;
    for (std::string line; std::getline(lines, line);) {
        std::smatch cells;
        if (!std::regex_match(line, cells, row)) continue;
        const std::string list = cells.str(1).substr(0, cells.str(1).find(", from "));
        for (std::sregex_iterator found(list.begin(), list.end(), name), end; found != end; ++found, ++names) {
            EXPECT_NE(page.find(found->str()), std::string::npos) << found->str();
        }
    }
    // Without this, a table that no longer fits the pattern would pass unchecked.
    EXPECT_GT(names, 0);
}

}  // namespace
}  // namespace vellicor::host
