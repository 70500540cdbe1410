
/*
 * Exercises the project-wide container, which is loaded from a shipped bundle at the first real
 * lookup, together with containers that live in assets and scenes. The asset's container waits for
 * a service the project does not provide, so it comes up only when another container brings that
 * service. A shared log records fillings, starts and unloads in order. The last test covers the
 * text form that joins an asset's path and its identifier.
 */
#include <filesystem>

#include "core/di/Exceptions.h"
#include "core/di/ProjectContext.h"
#include "core/di/StreamingAssetPath.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/ComponentRegistry.h"
#include "tests/engine/AppTest.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::core {
namespace {

std::vector<std::string> steps;

using Story = std::vector<std::string>;
Story Steps() {
    return std::exchange(steps, {});
}

// The number makes each instance a separate type to bind, and appears in the log beside the owner,
// so two containers offering the same type can be told apart.
template <int Kind>
struct Numbered : EInitializeBase, IEUnload {
    std::string Owner;
    bool Gone = false;
    explicit Numbered(std::string owner = {}) : Owner(std::move(owner)) {}
    void OnInitialize() override {
        steps.push_back(Owner + " " + std::to_string(Kind) + " starts");
        SetInitialized();
    }
    bool IsUnloaded() const override { return Gone; }
    void Unload() override {
        Gone = true;
        steps.push_back(Owner + " " + std::to_string(Kind) + " unloads");
    }
};

struct Project : ProjectContext {
    static void Describe(auto& fields) { fields.template Class<Project, ProjectContext>(); }
    void InitContainer() override {
        Bind<Numbered<1>>(std::make_shared<Numbered<1>>("project"));
        // While the container is being filled, the static lookup already finds the service, but
        // the context's own lookup refuses because it is not initialized yet.
        EXPECT_TRUE(ProjectContext::TryGetInstance<Numbered<1>>());
        EXPECT_THROW(GetInstanceOfType(ServiceType::Of<Numbered<1>>()), ENotInitializedException);
        steps.push_back("project filled");
    }
};

struct ExtraContext : ScriptableContext {
    static void Describe(auto& fields) { fields.template Class<ExtraContext, ScriptableContext>(); }
    // The project binds only number 1, so this container stays waiting until a scene or a later
    // context supplies number 2.
    ServiceTypes Dependencies() const override { return {ServiceType::Of<Numbered<2>>()}; }
    void InitContainer() override { Bind<Numbered<3>>(std::make_shared<Numbered<3>>("asset")); }
};

struct Scene : SceneContext {
    static void Describe(auto& fields) { fields.template Class<Scene, SceneContext>(); }
    void InitContainer() override {
        Bind<Numbered<1>>(std::make_shared<Numbered<1>>("scene"));
        Bind<Numbered<2>>(std::make_shared<Numbered<2>>("scene"));
    }
};

struct ProjectContextTest : AppTest {
    const tests::TemporaryFolder folder;
    void SetUp() override { steps.clear(); }
    // The bundle has to be saved before the new application is made on its folder, and the classes
    // registered before the template naming them is loaded.
    void Ship(const std::string& project) {
        BundleWriter shipped;
        shipped.Add("Template", "ProjectContext", "ProjectContext.xml", project);
        shipped.Add("ExtraContext", "extra", "extra.xml", "<ExtraContext/>");
        shipped.Save(folder / "main.bundle");
        app.reset();
        app = Make({.AssetsFolder = folder.Path()});
        app->GetAssets().Registry().Add<Project, ExtraContext>();
    }
};

TEST_F(ProjectContextTest, ComesUpWithTheFirstQuestionAndOutlivesScenes) {
    EXPECT_FALSE(ProjectContext::GetInstance<Numbered<1>>());
    Ship("<Node><Project scriptableContexts='extra'/></Node>");
    // Neither this lookup nor adding a callback brings the project up; only GetInstance below
    // does.
    EXPECT_FALSE(ProjectContext::TryGetInstance<Numbered<1>>());
    ProjectContext::AddCallback<Numbered<1>, Numbered<2>>([](Ref<Numbered<1>>, Ref<Numbered<2>>) {});
    EXPECT_FALSE(ProjectContext::IsProjectContext());
    Ref<Numbered<1>> service = ProjectContext::GetInstance<Numbered<1>>();
    EXPECT_EQ(service->Owner, "project");
    EXPECT_TRUE(ProjectContext::IsProjectContext());
    // The asset's service is absent here, since its container still waits for number 2.
    EXPECT_EQ(Steps(), (Story{"project filled", "project 1 starts"}));
    auto late = std::make_shared<ContextBase>();
    late->Bind<Numbered<2>>(std::make_shared<Numbered<2>>("late"));
    late->Initialize();
    ProjectContext::RegisterContext(late);
    EXPECT_EQ(Steps(), (Story{"late 2 starts", "asset 3 starts"}));

    // A second project context does not survive beside the first. The empty log below shows that
    // it never filled its container.
    Root()->AddChild("second")->Add<Project>();
    app->GetScenes().Load("Menu");
    Frame();
    Frame();
    EXPECT_EQ(app->GetScenes().FindAll<Project>().size(), 1u);
    EXPECT_EQ(ProjectContext::GetInstance<Numbered<1>>(), service);
    EXPECT_EQ(Steps(), Story{});
}

TEST_F(ProjectContextTest, ASceneAddsItsServicesWhileItLasts) {
    Root()->AddChild("project")->Add<Project>();
    Steps();
    auto asset = std::make_shared<ExtraContext>();
    asset->Initialize();
    // The asset was told to start but waits for number 2. A second start is refused even while it
    // waits.
    EXPECT_FALSE(asset->IsInitialized());
    EXPECT_THROW(asset->Initialize(), EMultipleInitializationException);

    Node* node = Root()->AddChild("scene");
    node->Add<Scene>();
    // The scene's number 2 is ready within Add, so the waiting asset starts in the same call.
    EXPECT_EQ(Steps(), (Story{"scene 1 starts", "scene 2 starts", "asset 3 starts"}));
    EXPECT_TRUE(asset->IsInitialized());
    // Project and scene both offer number 1, and the project, which came first, answers.
    EXPECT_EQ(ProjectContext::GetInstance<Numbered<1>>()->Owner, "project");
    EXPECT_EQ(ProjectContext::GetInstance<Numbered<2>>()->Owner, "scene");
    EXPECT_EQ(ProjectContext::GetInstance<Numbered<3>>()->Owner, "asset");

    node->Destroy();
    Frame();
    EXPECT_EQ(Steps(), (Story{"scene 1 unloads", "scene 2 unloads"}));
    EXPECT_FALSE(ProjectContext::GetInstance<Numbered<2>>());
    // The asset's service outlived the scene it had waited for, and goes only when the asset
    // itself is unloaded.
    asset->Unload();
    EXPECT_EQ(Steps(), Story{"asset 3 unloads"});
    EXPECT_FALSE(ProjectContext::GetInstance<Numbered<3>>());
}

TEST(StreamingAssetPath, SplitsAtTheFirstComma) {
    struct Case {
        const char* value;
        const char* path;
        const char* guid;
    };
    // Only the first comma divides, so "a,b,c" gives "a" and "b,c". Without a comma even the path
    // is empty.
    for (Case c :
         {Case{"a/b,12", "a/b", "12"}, {"a,b,c", "a", "b,c"}, {",12", "", "12"}, {"a,", "a", ""}, {"a", "", ""}}) {
        // An absent result and an empty one look the same here, so these cases do not tell them
        // apart.
        EXPECT_EQ(StreamingAssetPath::GetPath(c.value).value_or(""), c.path) << c.value;
        EXPECT_EQ(StreamingAssetPath::GetGuid(c.value).value_or(""), c.guid) << c.value;
    }
    EXPECT_EQ(StreamingAssetPath::ValueFromPathAndGuid("a/b", "12"), "a/b,12");
}

}  // namespace
}  // namespace vellicor::core
