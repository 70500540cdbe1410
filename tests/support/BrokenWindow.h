#pragma once

#include <gtest/gtest.h>

#include "tests/support/ExpectLogged.h"
#include "tests/support/Fields.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::ui {
class JexoButton;
}

// Two ways in which a bundle may spoil a window, so that it can't open. The test expects the report.
namespace vellicor::tests {

template <class View>
void RemoveWindow(ui::WindowsManager& windows) {
    EXPECT_TRUE(windows.ReplaceView<View>(nullptr, false));
    ExpectLogged(ClassOf<View>().name);
}

template <class View>
void BreakWindow(ui::WindowsManager& windows, const char* button) {
    SetField(windows.GetView<View>(), button, static_cast<ui::JexoButton*>(nullptr));
    ExpectLogged("Button");
}

}  // namespace vellicor::tests
