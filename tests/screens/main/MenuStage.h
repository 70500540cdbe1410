#pragma once

#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "tests/support/Game.h"
#include "tests/support/LongCatalog.h"

namespace vellicor::screens {

// The whole game in its menu, with an empty screen in place of the gallery.
struct MenuStage : testing::Test {
    tests::GamePlayer player{{.Scenario = "five-pictures", .Scale = 0.25f}};
    Node* stage = nullptr;

    MenuStage() {
        player.WaitForScreen("gallery_screen");
        tests::UnloadMenuWindows();
        stage = ProjectContext::GetInstance<ui::WindowsManager>()->GetNode()->AddChild("Stage");
        stage->Add<Rectangle>()->Stretch();
        player.Seconds(1);  // until the loading window has gone
    }

    template <class T>
    T* Make(const char* name, Node* parent = nullptr) {
        return App().GetAssets().Get<Template>(name)->Instantiate<T>(parent ? parent : stage);
    }
    template <class T>
    T* Add(Vec2 place = {}, Vec2 size = {100, 100}, Node* parent = nullptr) {
        Node* node = (parent ? parent : stage)->AddChild("Part");
        node->Add<Rectangle>()->SetSize(size);
        node->GetRectangle()->SetAnchoredPosition(place);
        return node->GetOrAdd<T>();
    }
};

}  // namespace vellicor::screens
