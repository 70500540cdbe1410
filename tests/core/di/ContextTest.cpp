/*
 * Follows services through containers: binding, starting in order of dependency, becoming ready,
 * and unloading. Services and watchers write each event to one shared log, and the tests compare
 * that log with the expected order, so both the events and their sequence matter. The fixture
 * registers one container with the application's global one, through which services in different
 * containers can satisfy each other. Later tests cover construction on demand, callbacks and the
 * resolver that waits for a set of dependencies.
 */
#include "core/di/ContextBase.h"
#include "core/di/Exceptions.h"
#include "core/di/GlobalContext.h"
#include "tests/engine/AppTest.h"

namespace vellicor::core {
namespace {

std::vector<std::string> story;

using Story = std::vector<std::string>;
// Empties the log as it answers, so each expectation covers only what happened since the last
// call. A call whose result is dropped serves to discard earlier events.
Story Told() {
    return std::exchange(story, {});
}

// An empty result stands for no exception, so a call that succeeds by mistake fails the comparison
// with the expected message.
template <class Call>
std::string ErrorOf(Call call) {
    try {
        call();
        return "";
    } catch (const std::exception& error) {
        return error.what();
    }
}

struct ILamp {
    virtual ~ILamp() = default;
};

// Becomes ready when told to, or at once.
struct Service : EInitializeBase, IEUnload {
    std::string Name;
    bool AtOnce;
    ServiceTypes Needed;
    bool Gone = false;
    explicit Service(std::string name = "service", bool atOnce = true, ServiceTypes needed = {})
        : Name(std::move(name)), AtOnce(atOnce), Needed(std::move(needed)) {}
    ServiceTypes Dependencies() const override { return Needed; }
    void OnInitialize() override {
        story.push_back(Name + " starts");
        // Comes after the log entry, so that "starts" precedes the "ready" a watcher writes from
        // within this call.
        if (AtOnce) SetInitialized();
    }
    // Lets a test choose the moment of readiness for a service made with AtOnce false.
    void Finish() { SetInitialized(); }
    bool IsUnloaded() const override { return Gone; }
    // Does not check Gone, so a second call would show up as a second log entry.
    void Unload() override {
        story.push_back(Name + " unloads");
        Gone = true;
    }
};
// ILamp is not a base of Service, so a lamp can be bound under an interface as well as its class.
// Plug and Wire add nothing but a type of their own, since bindings are keyed by type.
struct Lamp : Service, ILamp {
    using Service::Service;
};
struct Plug : Service {
    using Service::Service;
};
struct Wire : Service {
    using Service::Service;
};

struct ContextTest : AppTest {
    std::shared_ptr<ContextBase> context = std::make_shared<ContextBase>();
    GlobalContext& global = App().Shared<GlobalContext>();

    void SetUp() override {
        // The log is global and would otherwise carry entries over from the test before.
        story.clear();
        global.RegisterContext(context);
    }
};

struct Watcher : Object {
    void OnReady(IEInitialize& service) {
        // Records the state as seen inside the callback, which shows that the service already
        // counts as initialized when it is announced.
        story.push_back(dynamic_cast<Service&>(service).Name + (service.IsInitialized() ? " ready" : " not ready"));
    }
    void OnBound(const ServiceType& type) { story.push_back("bound " + type.Name()); }
};

TEST(EInitializeBase, TellsOnceAndRefusesToStartTwice) {
    story.clear();
    auto watcher = std::make_shared<Watcher>();
    Service service("a");
    service.Initialized.Add(watcher, &Watcher::OnReady);
    service.Initialize();
    EXPECT_EQ(Told(), (Story{"a starts", "a ready"}));
    std::string name = "core::(anonymous namespace)::Service";
    EXPECT_EQ(ErrorOf([&] { service.Initialize(); }), name);
    // Initialize has already made this service ready, so Finish is the second announcement and is
    // refused.
    EXPECT_EQ(ErrorOf([&] { service.Finish(); }), name + " SetInitialized called multiple times");
    EXPECT_EQ(Told(), Story{});

    Service early("b");
    // Being made ready before the start is allowed, but the service can then no longer be started.
    early.Finish();
    EXPECT_TRUE(early.IsInitialized());
    EXPECT_THROW(early.Initialize(), EMultipleInitializationException);
}

TEST_F(ContextTest, StartsServicesInTheOrderOfBindingAndLaterOnesAtOnce) {
    auto watcher = std::make_shared<Watcher>();
    context->TypeBound.Add(watcher, &Watcher::OnBound);
    context->ObjectInitialized.Add(watcher, &Watcher::OnReady);
    context->BindWithImplementation<ILamp>(std::make_shared<Lamp>("lamp", false));
    context->Bind<Plug>(std::make_shared<Plug>("plug"));
    // Binding is announced at once, the interface before the class, but nothing starts until the
    // context is initialized.
    EXPECT_EQ(Told(), (Story{"bound ILamp", "bound Lamp", "bound Plug"}));
    context->Initialize();
    // The lamp is still not ready here. The plug starts regardless, because it names no
    // dependencies.
    EXPECT_EQ(Told(), (Story{"lamp starts", "plug starts", "plug ready"}));
    context->Bind<Wire>(std::make_shared<Wire>("wire"));
    // In an initialized context Bind itself starts the service, after announcing the type.
    EXPECT_EQ(Told(), (Story{"bound Wire", "wire starts", "wire ready"}));
    context->GetInstance<Lamp>()->Finish();
    EXPECT_EQ(Told(), Story{"lamp ready"});
}

TEST_F(ContextTest, StartsAServiceWhenWhatItNeedsIsReady) {
    auto otherContext = std::make_shared<ContextBase>();
    context->Bind<Lamp>(
        std::make_shared<Lamp>("lamp", true, ServiceTypes{ServiceType::Of<Plug>(), ServiceType::Of<Wire>()}));
    context->Bind<Plug>(std::make_shared<Plug>("plug", false));
    context->Initialize();
    // The lamp was bound first but needs both a plug and a wire, so the plug starts before it.
    EXPECT_EQ(Told(), Story{"plug starts"});
    context->GetInstance<Plug>()->Finish();
    // One of the lamp's two dependencies is ready now, which is not enough.
    EXPECT_EQ(Told(), Story{});
    otherContext->Bind<Wire>(std::make_shared<Wire>("wire"));
    otherContext->Initialize();
    // The wire is already ready, but the lamp can find it only once its container is registered.
    // Registration is therefore what starts the lamp.
    global.RegisterContext(otherContext);
    EXPECT_EQ(Told(), (Story{"wire starts", "lamp starts"}));
}

TEST_F(ContextTest, NeverStartsServicesThatWaitForEachOther) {
    context->Bind<Lamp>(std::make_shared<Lamp>("lamp", true, ServiceTypes{ServiceType::Of<Plug>()}));
    context->Bind<Plug>(std::make_shared<Plug>("plug", true, ServiceTypes{ServiceType::Of<Lamp>()}));
    // Each service waits for the other, so neither starts, and the circle raises no error.
    context->Initialize();
    EXPECT_EQ(Told(), Story{});
}

TEST_F(ContextTest, FindsByTheExactType) {
    auto lamp = std::make_shared<Lamp>();
    context->Bind<Lamp>(lamp);
    EXPECT_FALSE(context->GetInstance<ILamp>());
    // The missing instance converts to false, but reaching through it throws before the destructor
    // named here could run.
    EXPECT_THROW(context->GetInstance<ILamp>()->~ILamp(), NoneError);
    EXPECT_EQ(context->GetInstance<Lamp>(), lamp.get());
    // A type can be bound only once, even if the same object is offered again; the message is the
    // type's name.
    EXPECT_EQ(ErrorOf([&] { context->Bind<Lamp>(lamp); }), "core::(anonymous namespace)::Lamp");
    EXPECT_EQ(ErrorOf([&] { context->Bind(ServiceType::Of<Plug>(), lamp); }),
              "obj is not instance of type: core::(anonymous namespace)::Plug");
    EXPECT_EQ(ErrorOf([&] { context->Bind<Plug>(std::shared_ptr<Plug>()); }), "obj is null");
}

TEST_F(ContextTest, MakesLazyServicesAtTheFirstLookup) {
    int calls = 0;
    context->BindLazy<Lamp>();
    // The first call gives null and the second a plug. The null is not remembered, so the second
    // lookup asks the factory again, and the plug starts during that lookup because the context is
    // already initialized.
    context->BindLazy<Plug>(
        [&]() -> std::shared_ptr<Plug> { return ++calls < 2 ? nullptr : std::make_shared<Plug>("plug"); });
    context->Initialize();
    EXPECT_EQ(Told(), Story{});
    EXPECT_FALSE(context->GetInstance<Plug>());
    EXPECT_TRUE(context->GetInstance<Plug>());
    EXPECT_EQ(Told(), Story{"plug starts"});
    EXPECT_EQ(context->GetInstance<Lamp>(), context->GetInstance<Lamp>());
    EXPECT_EQ(context->GetBoundTypes().size(), 4u);
    EXPECT_THROW(context->BindLazy<Lamp>(), EMultipleInstanceException);
    // The empty factory is reported although Lamp is already taken, so the argument is checked
    // before the type.
    EXPECT_THROW(context->BindLazy<Lamp>({}), std::invalid_argument);

    context->BindLazy<Wire>();
    auto wire = std::make_shared<Wire>();
    // A lazy binding that has not yet made its object gives way to a real one, unlike Lamp above,
    // whose object exists.
    context->Bind<Wire>(wire);
    EXPECT_EQ(context->GetInstance<Wire>(), wire.get());
}

TEST_F(ContextTest, UnloadsEachServiceOnceAndAnswersNothingAfterwards) {
    context->BindWithImplementation<ILamp>(std::make_shared<Lamp>("lamp"));
    context->Bind<Plug>(std::make_shared<Plug>("plug", true, ServiceTypes{ServiceType::Of<Wire>()}));
    // Has no effect before Initialize: the context does not count as unloaded, and the lamp can
    // still start afterwards.
    context->Unload();
    EXPECT_FALSE(context->IsUnloaded());
    context->Initialize();
    context->Unload();
    // The lamp is bound under two types but unloads once. The plug unloads although it never
    // started, as no wire was bound.
    EXPECT_EQ(Told(), (Story{"lamp starts", "lamp unloads", "plug unloads"}));
    EXPECT_FALSE(context->GetInstance<ILamp>());
    // After unloading, even a null object is ignored, whereas a live context would throw.
    context->Bind<Wire>(std::shared_ptr<Wire>());
    auto other = std::make_shared<ContextBase>();
    global.RegisterContext(other);
    // The wire the plug was waiting for turns up too late; an unloaded service must not start any
    // more.
    other->Bind<Wire>(std::make_shared<Wire>());
    EXPECT_EQ(Told(), Story{});
}

// Its constructor takes its services as arguments, so it cannot exist before both are bound. The
// log entry marks the moment it is built.
struct Room : Object, ILamp {
    Ref<Lamp> Light;
    Ref<Plug> Socket;
    Room(Ref<Lamp> light, Ref<Plug> socket) : Light(light), Socket(socket) { story.push_back("room built"); }
};

struct Shed : Object {
    explicit Shed(Ref<Wire>) {}
};

TEST_F(ContextTest, ConstructsAServiceOnceItsArgumentsAreBound) {
    auto watcher = std::make_shared<Watcher>();
    context->Bind<Lamp>(std::make_shared<Lamp>());
    context->TypeBound.Add(watcher, &Watcher::OnBound);
    auto binding = context->BindConstructed<Room, Lamp, Plug>();
    // Further types can be added while the construction is still waiting for the plug.
    binding->As<ILamp>().As<Object>();
    EXPECT_EQ(Told(), Story{});
    context->Bind<Plug>(std::make_shared<Plug>("plug", false));
    // The room is built inside Bind<Plug>, before that call announces the plug. The added types
    // are announced last to first, then the class itself. The plug is not ready yet, so being
    // bound is enough for an argument.
    EXPECT_EQ(Told(), (Story{"room built", "bound Object", "bound ILamp", "bound Room", "bound Plug"}));
    EXPECT_TRUE(context->GetInstance<Room>()->Socket);
    EXPECT_THROW(binding->As<Wire>(), std::invalid_argument);

    auto other = std::make_shared<ContextBase>();
    auto stopped = other->BindConstructed<Shed, Wire>();
    // Stopping the binding before the wire appears cancels the construction for good.
    stopped->Stop();
    context->Bind<Wire>(std::make_shared<Wire>());
    EXPECT_FALSE(other->GetInstance<Shed>());
}

TEST_F(ContextTest, BindsAnObjectUnderItsClassAndMore) {
    auto lamp = std::make_shared<Lamp>();
    ContextBinding binding(*context, lamp);
    binding.As<ILamp>();
    EXPECT_EQ(context->GetInstance<Lamp>(), lamp.get());
    EXPECT_TRUE(context->GetInstance<ILamp>());
    // The type is checked at run time, and the message names both the object's class and the type
    // refused.
    EXPECT_EQ(ErrorOf([&] { binding.As<Plug>(); }),
              "core::(anonymous namespace)::Lamp is not instanceOfType core::(anonymous namespace)::Plug");
}

// Has no initialization of its own, so callbacks treat it as ready as soon as it is bound.
struct Extra : Object {};

TEST_F(ContextTest, CallsBackOnceServicesAreReady) {
    // Makes a callback for any number of services that logs "none" if one of them is missing, so
    // the expected word also proves that the arguments were filled.
    auto tell = [](const char* what) {
        return [what](auto... services) { story.push_back((services && ...) ? what : "none"); };
    };
    global.AddCallback<>([] { story.push_back("nothing to wait for"); });
    // The flag asks for the call as soon as the lamp is bound, without waiting until it is ready.
    global.AddCallback<Lamp>(tell("lamp bound"), true);
    global.AddCallback<Lamp, Extra>(tell("lamp and extra"));
    global.AddCallback<Lamp>(tell("stopped"))->Stop();
    auto called = global.AddCallback<Lamp>(tell("called off"));
    EXPECT_EQ(Told(), Story{"nothing to wait for"});
    context->Bind<Extra>(std::make_shared<Extra>());
    context->Bind<Lamp>(std::make_shared<Lamp>("lamp", false));
    EXPECT_EQ(Told(), Story{"lamp bound"});
    called->Stop();
    context->GetInstance<Lamp>()->Finish();
    // The lamp's readiness completes the pair, while the two stopped callbacks stay silent.
    EXPECT_EQ(Told(), Story{"lamp and extra"});
    // Everything asked for is already ready, so the callback runs inside AddCallback.
    global.AddCallback<Lamp>(tell("at once"));
    EXPECT_EQ(Told(), Story{"at once"});
}

TEST_F(ContextTest, ResolvesASetOfDependencies) {
    // Called for each dependency as it is met, while the other callback runs once when none is
    // left.
    auto one = [](const std::shared_ptr<Object>& object) { story.push_back(dynamic_cast<Service&>(*object).Name); };
    auto all = [] { story.push_back("all"); };
    auto empty = std::make_shared<DependencyResolver>(all);
    // With nothing to wait for, the resolver is complete within Start.
    empty->Start();
    EXPECT_EQ(Told(), Story{"all"});
    EXPECT_EQ(ErrorOf([&] { empty->AddDependency(nullptr); }), "dependency is null");

    context->Bind<Lamp>(std::make_shared<Lamp>("lamp"));
    context->Bind<Plug>(std::make_shared<Plug>("plug"));
    context->Initialize();
    Told();
    auto single = std::make_shared<Service>("single", false);
    auto resolver = DependencyResolver::OfTypes(global, {ServiceType::Of<Lamp>(), ServiceType::Of<Plug>()}, all, one);
    resolver->AddDependency(std::make_shared<EInitializeDependency>(single));
    resolver->Start();
    // Dependencies that are already met are reported during Start, here in the reverse of the
    // order listed. The single service is still open and holds back "all".
    EXPECT_EQ(Told(), (Story{"plug", "lamp"}));
    single->Finish();
    EXPECT_EQ(Told(), (Story{"single", "all"}));

    auto late = std::make_shared<Service>("late", false);
    auto stopped = std::make_shared<DependencyResolver>(all, one);
    stopped->AddDependency(std::make_shared<EInitializeDependency>(late));
    stopped->Start();
    stopped->Stop();
    late->Finish();
    EXPECT_EQ(Told(), Story{});
    EXPECT_THROW(EInitializeDependency(late, ServiceType::Of<Lamp>()), std::invalid_argument);
}

TEST_F(ContextTest, AResolverIsCompleteOnceAlsoWhenOneServiceBringsTheNext) {
    auto first = std::make_shared<Service>("first", false), second = std::make_shared<Service>("second", false);
    auto resolver = std::make_shared<DependencyResolver>([] { story.push_back("all"); },
                                                         [&](const std::shared_ptr<Object>& object) {
                                                             story.push_back(dynamic_cast<Service&>(*object).Name);
                                                             // Meets the second dependency while the first is
                                                             // still being reported. The nested call logs
                                                             // "second" and leaves none open, and completion must
                                                             // still be told once, not again when the outer call
                                                             // returns.
                                                             if (object == first) second->Finish();
                                                         });
    for (const auto& service : {first, second}) {
        resolver->AddDependency(std::make_shared<EInitializeDependency>(service));
    }
    resolver->Start();
    first->Finish();
    EXPECT_EQ(Told(), (Story{"first", "second", "all"}));
}

TEST_F(ContextTest, AResolverMayBeStoppedByItsOwnCallback) {
    std::shared_ptr<DependencyResolver> resolver;
    auto service = std::make_shared<Service>("service", false);
    // The resolver is captured by reference because the variable is assigned only after this
    // lambda is made. Reading the captured string after Stop checks that the running callback
    // keeps its own state alive.
    resolver = std::make_shared<DependencyResolver>([&resolver, told = std::string("still there after the stop")] {
        resolver->Stop();
        story.push_back(told);
    });
    resolver->AddDependency(std::make_shared<EInitializeDependency>(service));
    resolver->Start();
    service->Finish();
    EXPECT_EQ(Told(), Story{"still there after the stop"});
}

TEST_F(ContextTest, AnswersFromTheFirstRegisteredContainer) {
    auto second = std::make_shared<ContextBase>();
    auto lamp = std::make_shared<Lamp>("first"), other = std::make_shared<Lamp>("second");
    context->Bind<Lamp>(lamp);
    second->Bind<Lamp>(other);
    global.RegisterContext(second);
    // The fixture registered its context first, so its lamp wins over the second one until it is
    // unregistered.
    EXPECT_EQ(global.GetInstance<Lamp>(), lamp.get());
    EXPECT_EQ(ErrorOf([&] { global.RegisterContext(second); }), "ContextBase");
    EXPECT_EQ(ErrorOf([&] { global.RegisterContext(nullptr); }), "context is null");
    EXPECT_TRUE(global.UnregisterContext(context.get()));
    // The answer tells whether the context was registered, so a repeated removal is harmless and
    // gives false.
    EXPECT_FALSE(global.UnregisterContext(context.get()));
    EXPECT_EQ(global.GetInstance<Lamp>(), other.get());
}

}  // namespace
}  // namespace vellicor::core
