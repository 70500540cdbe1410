/*
 * Checks the parsing of links by themselves, then the provider that takes links from the native
 * side. A link comes either as the answer to GetDeeplink when the provider starts or later in a
 * message. The provider keeps the raw text beside the parsed link, and drops both when the app
 * goes to the background.
 */
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "platform/app/JexoAppController.h"
#include "platform/utils/JexoDeeplinkProvider.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::platform {
namespace {

TEST(Deeplink, ValidLinksAreReadAndWrittenInLowerCase) {
    const std::pair<const char*, const char*> cases[] = {
        {"abc://events/open?id=7&mode=x", "abc://events/open?id=7&mode=x"},
        {"ABC://Events?ID=ÄX", "abc://events?id=äx"},
        {"abc://", "abc://"},
        {"abc://t?", "abc://t"},
        {"abc://t?a&b=&=c&&d=e=f", "abc://t?a=&b=&d=e=f"},
        {"abc://t?a=1&a=2", "abc://t?a=2"},
        {"a?b://x", "a?b://x"},
        {"HTTPS://host/x", "https://host/x"},
        {"ftp://host/x", "ftp://host/x"},
        {"shop://x", "shop://x"},
        {"http://host/x", nullptr},
        {"https://host/x", nullptr},
        {"see https://", nullptr},
        {"://x", nullptr},
        {"abc", nullptr},
        {"", nullptr},
    };
    for (auto [text, written] : cases) {
        std::shared_ptr<IJexoDeeplink> link;
        ASSERT_EQ(JexoDeeplink::TryParseDeeplink(text, link), written != nullptr) << text;
        if (written) EXPECT_EQ(static_cast<JexoDeeplink&>(*link).ToString(), written);
    }
}

TEST(Deeplink, TellsMissingParametersFromThoseWithoutAValue) {
    std::shared_ptr<IJexoDeeplink> link;
    ASSERT_TRUE(JexoDeeplink::TryParseDeeplink("abc://t?a&b=2", link));
    // Filled beforehand, so that a lookup which leaves the old value in place would show.
    std::optional<std::string> value = "old";
    EXPECT_TRUE(link->TryGetParameter("a", value));
    EXPECT_EQ(value, std::nullopt);
    EXPECT_TRUE(link->TryGetParameter("b", value));
    EXPECT_EQ(value, "2");
    // Names are stored in lower case and looked up exactly, so "B" misses "b"; the miss also
    // clears the value.
    EXPECT_FALSE(link->TryGetParameter("B", value));
    EXPECT_EQ(value, std::nullopt);
}

using DeeplinkProvider = BridgeTest;

TEST_F(DeeplinkProvider, KeepsTheLastLinkUntilTheBackground) {
    auto context = std::make_shared<ContextBase>();
    auto controller = std::make_shared<JexoAppController>();
    context->Bind<IJexoAppController>(controller);
    // The provider is made without arguments, so the app controller has to be reachable through
    // the context before it starts.
    ProjectContext::RegisterContext(context);
    controller->Initialize();
    Native->Answers["GetDeeplink"] = std::string("abc://First");

    auto provider = std::make_shared<JexoDeeplinkProvider>();
    provider->Initialize();
    EXPECT_EQ(provider->GetDeeplinkString(), "abc://First");
    Native->Send("EDeeplinkActivated", "abc://second");
    EXPECT_EQ(provider->GetDeeplink()->Target(), "second");
    Native->Send("EDeeplinkActivated", "nonsense");
    // The raw text keeps its case and is replaced even by one that can't be parsed; only the
    // parsed link is then null.
    EXPECT_EQ(provider->GetDeeplinkString(), "nonsense");
    EXPECT_EQ(provider->GetDeeplink(), nullptr);
    // Drops the calls made so far, so that the reset is seen alone.
    Native->TakeCalls();
    Native->Send("ELApplicationStateChanged", R"({"state":"background"})");
    EXPECT_EQ(provider->GetDeeplinkString(), "");
    EXPECT_EQ(Native->TakeCalls(), Calls{"ResetDeeplink()"});
}

}  // namespace
}  // namespace vellicor::platform
