/*
 * Measures how long a window takes to be built from its template. Window writes the markup, a
 * BundleWriter packs it, the game's assets open the bytes, and the loop instantiates the same
 * template over and over.
 */
#include <benchmark/benchmark.h>

#include "engine/Application.h"
#include "engine/Node.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Template.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::bench {
namespace {

// A window of 200 nodes, as it opens: cards of an icon, a title and a button.
std::string Window() {
    std::string text =
        "<Node anchor='stretch'><Canvas/><Node name='List' anchor='stretch'><VerticalLayout spacing='8'/>";
    // 49 cards of four nodes make 196, and the root, the list and the close button bring that to
    // 199.
    for (int i = 0; i < 49; ++i) {
        text +=
            "<Node name='Card' height='80'><Image color='#FFFFFF'/><LayoutElement preferredHeight='80'/>"
            "<Node name='Icon' anchor='left' size='48' margin='8'><Image color='#F29B16'/></Node>"
            "<Node name='Title' anchor='stretch' margin='64 8'><Text text='Pictures'/></Node>"
            "<Node name='Open' anchor='right' size='88 44' margin='8'><Image color='#FFD768'/></Node></Node>";
    }
    // The first closing tag ends the list, so the close button is the list's sibling and the
    // layout doesn't place it among the cards.
    return text + "</Node><Node name='Close' anchor='right top' size='44'><Image/></Node></Node>";
}

void OpenWindow(benchmark::State& state) {
    Application game({.Headless = true, .Time = std::make_shared<tests::SteppedTime>(), .Seed = 1});
    BundleWriter writer;
    writer.Add("Template", "window", "window", Window());
    std::shared_ptr<Bundle> bundle = game.GetAssets().OpenBytes(writer.Finish(), "bench");
    std::shared_ptr<Template> window = bundle->Get<Template>("window");
    for (auto _ : state) {
        Node* opened = window->Instantiate();
        // Removing the window is not timed, but without it the windows would pile up from pass to
        // pass.
        state.PauseTiming();
        opened->DestroyNow();
        game.Frame();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenWindow)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vellicor::bench
