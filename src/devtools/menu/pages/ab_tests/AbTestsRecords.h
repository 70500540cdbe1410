/*
 * Maps the service's JSON to plain records, each with a Describe that ties JSON keys to fields. A
 * read arrives as AbTestsResponse, whose content lists the player's own tests beside the tests on
 * offer; the two lists are matched by Name. A write sends the same AbTest records back in an
 * AbTestWrapper, under the key "ab".
 */
#pragma once

#include <string>
#include <vector>

#include "engine/Describe.h"

// The JSON of the player debug service.
namespace vellicor::devtools {

// A test that the player is in.
struct AbTest {
    std::string Name, Group;

    bool operator==(const AbTest&) const = default;
    static void Describe(auto& fields) {
        fields.template Class<AbTest>();
        fields("name", &AbTest::Name, Public);
        fields("group", &AbTest::Group, Public);
    }
};

// A test on offer. AbTest::Group is chosen from Groups, whose order is also the order of the
// options in the row's dropdown.
struct AvailableTest {
    std::string Name;
    std::vector<std::string> Groups;

    static void Describe(auto& fields) {
        fields.template Class<AvailableTest>();
        fields("name", &AvailableTest::Name, Public);
        fields("groups", &AvailableTest::Groups, Public);
    }
};

struct AllTests {
    bool ForceSandbox = false;
    std::vector<AbTest> Ab;
    std::vector<AvailableTest> Available;

    static void Describe(auto& fields) {
        fields.template Class<AllTests>();
        fields("force_sandbox", &AllTests::ForceSandbox, Public);
        fields("ab", &AllTests::Ab, Public);
        fields("available", &AllTests::Available, Public);
    }
};

struct AbTestsResponse {
    // False by default, so an empty body, which is read as a default response, counts as a
    // failure.
    bool Success = false;
    AllTests Content;
    std::vector<std::string> Errors;

    static void Describe(auto& fields) {
        fields.template Class<AbTestsResponse>();
        fields("success", &AbTestsResponse::Success, Public);
        fields("content", &AbTestsResponse::Content, Public);
        fields("errors", &AbTestsResponse::Errors, Public);
    }
};

// The body of a write, which replaces the player's whole list.
struct AbTestWrapper {
    std::vector<AbTest> Ab;

    static void Describe(auto& fields) {
        fields.template Class<AbTestWrapper>();
        fields("ab", &AbTestWrapper::Ab, Public);
    }
};

}  // namespace vellicor::devtools
