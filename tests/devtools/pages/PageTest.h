#pragma once

#include <gmock/gmock.h>

#include <filesystem>
#include <string>

#include "devtools/menu/PirkController.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Game.h"

namespace vellicor::devtools {

// The whole game in its gallery, with the debug menu switched on.
class PageTest : public testing::Test, public tests::GamePlayer {
protected:
    PageTest();

    void OpenPage(const std::string& name);
    void Click(const std::string& pathOrText);  // scrolls to it first
    void Fill(const std::string& fieldName, const std::string& text);
    std::string ValueOf(const std::string& button);  // its sub text
    bool IsEnabled(const std::string& pathOrText);
    bool Shows(const std::string& pathOrText) { return TryFind(pathOrText) != nullptr; }

    template <class T>
    T* Control(const std::string& pathOrText) {
        return Find(pathOrText)->GetInParents<T>();
    }
    static void WriteFile(const std::filesystem::path& path, const std::string& content);
};

}  // namespace vellicor::devtools
