/*
 * Checks that installing the platform makes two of its components findable by name in the
 * application's registry and adds its tag to the log tags. The registry's problem text is printed
 * if a lookup fails.
 */
#include "core/log/ELog.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "platform/InstallPlatform.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::platform {
namespace {

TEST_F(BridgeTest, InstallMakesComponentsAndTagsKnown) {
    InstallPlatform();
    std::string problem;
    for (const char* component : {"JexoCrashlytics", "SafeAreaAnchors"}) {
        EXPECT_NE(App->GetAssets().Registry().Find(component, problem), nullptr) << problem;
    }
    std::vector<std::string> tags;
    ELog::UpdateLogTags(tags);
    EXPECT_NE(std::ranges::find(tags, "[zendesk]"), tags.end());
}

}  // namespace
}  // namespace vellicor::platform
