/*
 * Pins down how values, objects, callbacks, events and errors cross between C++ and Lua. The
 * fixture binds a few small pantry types and an Echo module, and the tests then evaluate script
 * expressions, reading either the result as text or the message of the error. Objects made on the
 * C++ side are changed from scripts and checked in C++, and the other way round. Jar's statics and
 * the kept callback belong to the process and not to the fixture, so what one test leaves in them
 * is still there for the next.
 */
#include <gmock/gmock.h>

#include "base/text/convert.h"
#include "engine/ui/controls/buttons.h"
#include "support/app/script_bench.h"
#include "support/engine/stage.h"

using namespace VoBase;
using namespace VoEngine;
using testing::HasSubstr;

namespace {

// There is no value 2, so a script that assigns 2 must be refused although it lies between the two
// ends.
enum class Flavour : uint8_t { Sweet = 1, Sour = 3 };

struct Lid {
    int16_t turns = 2;
};
// Jars reach scripts under three kinds of ownership: made by a script's constructor call, lent as
// a reference by OnShelf, and shared through the pointer from Stored.
struct Jar {
    static inline int32_t made = 0;
    static Jar& OnShelf() {
        static Jar jar;
        return jar;
    }
    static std::shared_ptr<Jar> Stored() {
        static const auto jar = std::make_shared<Jar>();
        return jar;
    }
    void Shake() { ++shakes; }

    Lid lid;
    Flavour flavour = Flavour::Sweet;
    std::array<uint32_t, 2> sizes{4, 5};
    std::vector<std::string> labels;
    std::function<int32_t(int32_t)> onOpen;
    int32_t shakes = 0;
};
// Adds nothing of its own, so whatever a script reads or calls on it, such as lid or Shake, has to
// come through the binding of its base.
struct JamJar : Jar {};
struct JarNews : EventRecord<JarNews> {
    int32_t count = 0;
};

class BoundJars : public testing::Test {
protected:
    // Static, so that a callback can still be called after the bench that made it is gone.
    static inline std::function<int32_t(int32_t)> kept;

    BoundJars() {
        scripts.binder.Enum<Flavour>("Pantry.Flavour");
        scripts.binder.Class<Lid>("Pantry.Lid").Add("turns", &Lid::turns);
        scripts.binder.Class<JarNews>("JarNews").Add("count", &JarNews::count);
        // labels is bound twice: under its own name it is a plain list, while marks reads as nil
        // as long as the list is empty. Sealed gives the same object as Stored but through a
        // pointer to const, and that is what makes it read-only for scripts.
        scripts.binder.Class<Jar>("Jar")
            .Constructor<>()
            .Service<&Jar::OnShelf>("Instance")
            .Add("made", &Jar::made)
            .Add("lid", &Jar::lid)
            .Add("flavour", &Jar::flavour)
            .Add("sizes", &Jar::sizes)
            .Add("labels", &Jar::labels)
            .ListOrNil("marks", &Jar::labels)
            .Add("onOpen", &Jar::onOpen)
            .ReadOnly("shakes", &Jar::shakes)
            .Add("Shake", &Jar::Shake)
            .Add("Stored", &Jar::Stored)
            .Add("Sealed", [] { return std::shared_ptr<const Jar>(Jar::Stored()); });
        scripts.binder.Class<JamJar, Jar>("JamJar").Constructor<>();
        // Most of these hand their argument straight back, so one expression tests both the
        // reading and the writing of a type.
        scripts.binder.Module("Echo")
            .Add("Flag", [](bool value) { return value; })
            .Add("Byte", [](uint8_t value) { return value; })
            .Add("Wide", [](uint64_t value) { return value; })
            .Add("Long", [](int64_t value) { return value; })
            .Add("Float", [](float value) { return value; })
            .Add("Text", [](const std::string& text) { return text; })
            .Add("Place", [](const Vector3& place) { return place; })
            .Add("Maybe", [](std::optional<int32_t> value) { return value; })
            .Add("Keep", [](std::function<int32_t(int32_t)> call) { kept = std::move(call); })
            .Add("Fail", [] { throw std::runtime_error("spoilt"); });
    }
    // This body runs before the members are destroyed, so the event engine is released while the
    // Lua state behind its listeners still exists.
    ~BoundJars() override { EventEngine::Instance().Release(); }

    // Guide is 12, the number that the scripts pass to Util.AddEvent. Because of the Update the
    // listeners have run by the time this returns, when the local record goes away.
    void Fire(int32_t count) {
        JarNews news;
        news.count = count;
        EventEngine::Instance().FireExecute(VoEventID::Guide, VoEventType::GuideFinish, 0, news);
        EventEngine::Instance().Update();
    }

    // Declared before scripts, so the stage is built first and outlives the Lua state.
    Stage stage;
    ScriptBench scripts;
};

TEST_F(BoundJars, ValuesCrossBothWays) {
    // A Lua number is a double, exact for whole numbers only up to 2^53, so 64-bit values may also
    // be given as text: -9007199254740993 is one beyond that limit. Fractions are cut off, which
    // lets 255.5 pass as the byte 255. Vector3(1) leaves y and z at 0, so (1, 2, 3) * 2 plus it is
    // (3, 4, 6). The lid works as a table key because reading it twice gives the same box.
    const std::pair<const char*, const char*> cases[] = {
        {"Echo.Flag(0) and not Echo.Flag()", "true"},
        {"Echo.Byte(255.5)", "255"},
        {"Echo.Wide('18446744073709551615')", "18446744073709551615"},
        {"Echo.Long('-9007199254740993')", "-9007199254740993"},
        {"Echo.Wide('12') + Echo.Byte('1')", "13"},
        {"tostring(Echo.Wide(100000000000001))", "100000000000001"},
        {"('%d|%5d|%-16i|%%|%s|%.13x'):format(1798325438424, -7.9, -3e9, 'end', 2^40)",
         "1798325438424|   -7|-3000000000     |%|end|0010000000000"},
        {"Echo.Float('0.5')", "0.5"},
        {"#Echo.Text('a\\0b')", "3"},
        {"Echo.Place({x = 1, y = 2, z = 3}) * 2 + Vector3(1)", "(3, 4, 6)"},
        {"Echo.Maybe()", "nil"},
        {"Pantry.Flavour.Sour", "3"},
        {"Jar().sizes[2]", "5"},
        {"JamJar().lid.turns", "2"},
        {"Jar.Instance == Jar.Instance and Jar() ~= Jar()", "true"},
        {"(function(jar) local lids = {[jar.lid] = 'same'} return lids[jar.lid] end)(Jar())", "same"},
        {"(function(jar) local isSame = jar == Jar.Sealed() jar:Shake() return isSame end)(Jar.Stored())", "true"},
        {"Jar().marks", "nil"},
        {"Jar().onOpen", "nil"},
    };
    for (const auto& [expression, text] : cases)
        EXPECT_EQ(scripts.Text(expression), text) << expression;
}

TEST_F(BoundJars, AWrongUseIsAScriptErrorWithATrace) {
    // Range is checked as well as type: 2^60 is refused as a number although 64 bits could hold
    // it, and the text 18446744073709551616 is one more than they can. 1e39 is finite as a double
    // but too large for a float. Being read-only passes on to parts, so the lid of a sealed jar
    // cannot be changed either.
    const std::pair<const char*, const char*> cases[] = {
        {"Echo.Byte(256)", "test:1: Echo.Byte, argument 1: expected a whole number from 0 to 255, got 256"},
        {"Echo.Byte(-1.5)", "got -1.5"},
        {"Echo.Byte('1st')", "got string"},
        {"Echo.Byte('256')", "got string"},
        {"Echo.Wide(-1)", "got -1"},
        {"Echo.Wide(2^60)", "expected a whole number"},
        {"Echo.Wide('18446744073709551616')", "expected a whole number"},
        {"Echo.Float(0/0)", "expected a finite number"},
        {"Echo.Float('nan')", "expected a finite number"},
        {"Echo.Float(1e39)", "expected a finite number"},
        {"Echo.Text()", "expected a text, got nil"},
        {"Echo.Place(Vector2())", "expected Vector3, got a table without z"},
        {"Echo.Keep(5)", "expected a function"},
        {"Echo.Fail()", "Echo.Fail: spoilt"},
        {"error({})", "table: "},
        {"Jar().Shake()", "expected Jar, got nil"},
        {"Jar.Shake(Jar().lid)", "expected Jar, got Lid"},
        {"Jar.Shake(Scene.Create('a'))", "expected Jar, got SceneObject"},
        {"SceneObject.Path(Jar())", "expected SceneObject, got Jar"},
        {"Jar().flavour = 2", "expected a value of Pantry.Flavour"},
        {"Jar().sizes = {1}", "expected a list of 2, got one of 1"},
        {"Jar().labels = {'a', {}}", "expected a text, got table"},
        {"Jar().shakes = 1", "Jar has no member 'shakes' to set"},
        {"return Pantry.Flavour.Bitter", "has no member 'Bitter' to read"},
        {"Jar.Sealed():Shake()", "Jar is read-only"},
        {"Jar.Sealed().lid.turns = 1", "Lid is read-only"},
        {"local a = Scene.Create('a') a:Destroy() return a.name", "this SceneObject has been destroyed"},
        {"Scene.Create('a'):Add('Nothing')", "there is no component Nothing"},
    };
    for (const auto& [statements, complaint] : cases) {
        const std::string error = scripts.ErrorOf(statements);
        EXPECT_THAT(error, HasSubstr(complaint)) << statements;
        // The trace is required for every case, including the exception thrown in C++ and the
        // error value that is a table and not a text.
        EXPECT_THAT(error, HasSubstr("stack traceback")) << statements;
    }
}

TEST_F(BoundJars, MembersReachTheRealThing) {
    scripts.Run("Jar.made = 7  Jar.Instance.labels = {'plum', 'pear'}");
    EXPECT_EQ(Jar::made, 7);
    EXPECT_THAT(Jar::OnShelf().labels, testing::ElementsAre("plum", "pear"));

    // marks is the same list as labels, and now that it is filled it reads as a table instead of
    // nil.
    EXPECT_EQ(scripts.Text("table.concat(Jar.Instance.marks)"), "plumpear");
    // The function goes into a std::function and must come back as the very same Lua function, not
    // as a wrapper around it.
    scripts.Run("opened = Jar()  opened.onOpen = math.abs");
    EXPECT_EQ(scripts.Text("opened.onOpen == math.abs"), "true");

    // The jar is a local and is gone after this chunk, yet the global lid must keep the memory it
    // lies in alive. The 9 is written after lid was taken, so reading it back also shows that lid
    // is a reference and not a copy.
    scripts.Run("local jar = JamJar()  jar:Shake()  shakes = jar.shakes  lid = jar.lid  jar.lid.turns = 9");
    scripts.state.CollectGarbage();
    EXPECT_EQ(scripts.Text("shakes .. ' ' .. lid.turns"), "1 9");
}

TEST_F(BoundJars, AnObjectHasOneBoxOfItsNearestBoundClass) {
    SceneObject& made = stage.Make(R"(<Object name="Go"><Rectangle/><TouchArea/><Button/></Object>)");
    // TouchArea has no binding of its own, so its box is that of the nearest bound class above it.
    EXPECT_EQ(scripts.Text("Scene.Find('Go'):Get('TouchArea')"), "Graphic");
    // The object is reached once by its path and once through its button; only if both give the
    // same box does the table lookup succeed.
    EXPECT_EQ(scripts.Text("({[Scene.Find('Go')] = 'same'})[Scene.Find('Go'):Get('Button').object]"), "same");

    scripts.Run("go = Scene.Find('Go')  go:Get('Button'):OnClick(function() clicked = true end)");
    made.Get<Button>()->mOnClick();
    EXPECT_EQ(scripts.Text("clicked"), "true");

    made.Destroy();
    stage.Frames();
    // The new object may get the memory of the destroyed one, and even then the old box in go must
    // not count as existing.
    stage.Make(R"(<Object name="Next"/>)");
    EXPECT_EQ(scripts.Text("tostring(Scene.Exists(go)) .. Scene.Find('Next').name"), "falseNext");
}

TEST_F(BoundJars, ACallbackGivesItsResultOrTheDefaultAndMayOutliveItsState) {
    // With 1 the function returns 2. With 0 it returns nothing, and the caller gets the default of
    // the result type, 0. With 2 it raises an error, which reaches C++ as an exception.
    scripts.Run("Echo.Keep(function(n) if n > 1 then error('much') elseif n > 0 then return n + 1 end end)");
    EXPECT_EQ(kept(1), 2);
    EXPECT_EQ(kept(0), 0);
    EXPECT_THROW(kept(2), VoApp::Lua::ScriptError);
    {
        // While this bench lives the callback would give 5. Its state ends with the block, and
        // from then on a call gives the default 0 instead of touching a closed state.
        ScriptBench other;
        other.binder.Module("Echo").Add("Keep", [](std::function<int32_t(int32_t)> call) { kept = std::move(call); });
        other.Run("Echo.Keep(function() return 5 end)");
    }
    EXPECT_EQ(kept(0), 0);
}

TEST_F(BoundJars, ScriptsCannotReachBeyondTheirState) {
    // Each piece between the bars is an expression that must come out as nil. Some of them walk a
    // table with next to show that nothing more is in it: three steps through debug end in nil
    // only if it has exactly two entries, which are the getinfo and traceback that other tests
    // use.
    constexpr std::string_view unreachable =
        "io.open('Main')|next(io, 'open')|dofile|loadfile|loadlib|newproxy|Host|os.execute|os.remove|os.getenv|os.exit|"
        "next(debug, next(debug, next(debug)))|debug.getinfo(1, 'f').func|package.loadlib|package.loaders|"
        "next(package.loaded.io, 'open')|package.loaded.os.execute|package.loaded.debug.getregistry|"
        "loadstring(string.dump(function() end))|"
        // This reader also calls whatever asks it for a piece.
        "load(function() if asked then return end asked = true pcall(setfenv(2, _G)) return string.dump(print) end)";
    for (const std::string_view name : Split(unreachable, '|'))
        EXPECT_EQ(scripts.Text(std::string(name)), "nil") << name;
    // getmetatable returns the __metatable field where there is one, so false means that the
    // script is not given the metatable itself.
    EXPECT_EQ(scripts.Text("getmetatable(Jar()) or getmetatable(Jar)"), "false");
    // Precompiled Lua chunks begin with these bytes, and they are refused before anything is run.
    EXPECT_THAT(scripts.ErrorOf("\x1bLua"), HasSubstr("precompiled"));
    EXPECT_EQ(scripts.Text("os.time() > 0 and coroutine.wrap(function() return Echo.Byte(4) end)()"), "4");
}

TEST_F(BoundJars, ModulesAreLoadedOnceAndMayNameThemselves) {
    const std::map<std::string, std::string> texts{
        {"Plain", "loads = (loads or 0) + 1 return {loads = loads}"},
        {"Silent", ""},
        {"shop/Named", "module('Shop.Named', package.seeall) function Total() return tostring(_NAME) end"},
        {"Self", "module(...) inner = 5"},
    };
    scripts.state.mLoader = [&texts](const std::string& name) {
        const auto found = texts.find(name);
        // An empty optional means that there is no such module. Silent differs from that: its text
        // is empty, but it is a module, and require gives true for it.
        return found == texts.end() ? std::nullopt : std::optional(found->second);
    };
    // The order matters: inner or Total can only show that module keeps names out of the globals
    // after Self and Named have been loaded. The reader made from a coroutine hands over 'return'
    // and ' 5', and its nil ends the chunk. The reader that never ends is stopped by the limit on
    // length.
    const std::pair<const char*, const char*> cases[] = {
        {"require('Plain') == require('Plain') and package.loaded.Plain.loads", "1"},
        {"require('Silent')", "true"},
        {"require('shop/Named') and Shop.Named.Total()", "Shop.Named"},
        {"require('Self') == Self and Self.inner", "5"},
        {"inner or Total", "nil"},
        {"require('string') == string", "true"},
        {"rawset(package.preload, 'Jam', function(name) return name end) and require('Jam')", "Jam"},
        {"load(coroutine.wrap(function() coroutine.yield('return') coroutine.yield(' 5') coroutine.yield() end))()",
         "5"},
        {"select(2, load(function() error('spilt', 0) end))", "spilt"},
        {"select(2, load(function() return ('x '):rep(1e6) end))", "the text is too long"},
        {"debug.getinfo(1, 'S').short_src .. debug.getinfo(1, 'l').currentline", "test1"},
        {"select(2, xpcall(function() error('spilt') end, debug.traceback)):match('spilt.*traceback') ~= nil", "true"},
    };
    for (const auto& [expression, text] : cases)
        EXPECT_EQ(scripts.Text(expression), text) << expression;
    // require looks here first, so clearing the entry makes the module run again and its counter
    // goes from 1 to 2.
    scripts.Run("package.loaded.Plain = nil");
    EXPECT_EQ(scripts.Text("require('Plain').loads"), "2");
    // The global loads holds a number, so module finds the name taken by something that is not a
    // table.
    EXPECT_THAT(scripts.ErrorOf("loads = 1 module('loads')"), HasSubstr("name conflict for module 'loads'"));
}

TEST_F(BoundJars, TheMetatableOfTheGlobalsMayMakeAFunctionOrRefuseItsName) {
    std::string logged;
    scripts.state.mErrorLog = [&logged](const std::string& text) { logged = text; };
    // Late is made on demand and any other name raises an error from inside the lookup.
    // FindFunction must log that error and report no function, not let it escape.
    scripts.Run("setmetatable(_G, {__index = function(_, name) return name == 'Late' and print or error(name) end})");
    EXPECT_TRUE(scripts.state.FindFunction("Late"));
    EXPECT_EQ(logged, "");
    EXPECT_FALSE(scripts.state.FindFunction("Never"));
    EXPECT_THAT(logged, HasSubstr("Never"));
}

TEST_F(BoundJars, ExtremeCallsAreErrorsAndNoCrashes) {
    // Going from 0 to 2^31 - 1 asks unpack for 2^31 values, one more than a signed 32-bit count
    // can hold, though both ends fit. The dive nests coroutines, gsub callbacks and finally a sort
    // whose comparison starts the next dive, so only the limit on nesting ends it.
    const std::pair<const char*, const char*> cases[] = {
        {"unpack({}, 0, 2^31 - 1)", "out of range"},
        {"unpack({}, -2^31)", "out of range"},
        {"debug.traceback('', 2^31)", "out of range"},
        {"('%.999999999d'):format(2^40)", "invalid format"},
        {"debug.traceback(coroutine.create(print), '', -1e6)", "out of range"},
        {"('a'):rep(3e5):find(('a?'):rep(3e5))", "too long"},
        {"('a'):rep(3e5):gsub(('a?'):rep(3e5), '')", "too long"},
        {"local a for _ = 1, 1e5 do a = Scene.Create('a', a) end", "too deep"},
        {R"(local function dive(depth)
                if depth == 0 then return Util.SortUintAry({1, 2}, function() dive(20) end) end
                coroutine.wrap(function() string.gsub('a', '.', function() dive(depth - 1) end) end)()
            end
            dive(20))",
         "nested too deeply"},
    };
    for (const auto& [statements, complaint] : cases)
        EXPECT_THAT(scripts.ErrorOf(statements), HasSubstr(complaint)) << statements;
    // The limits must leave legitimate long work alone: a plain search for 2000 letters, and a
    // path of a million steps that each stay where they are.
    EXPECT_EQ(scripts.Text("('a'):rep(2000):find(('a'):rep(2000), 1, true)"), "1");
    EXPECT_EQ(scripts.Text("Scene.Create('Top'):Find(('./'):rep(1e6)).name"), "Top");
}

TEST_F(BoundJars, ADispatcherLivesUntilItsFunctionOrReleaseEndsIt) {
    scripts.Run(R"(
        heard = ''
        local function listen(mark, answer)
            return Util.AddEvent(12, 1, 0, function(_, _, _, news)
                heard = heard .. mark .. news.count
                first = first or news
                return answer()
            end)
        end
        listen('a', function() return true end)
        listen('b', function() end)
        listen('c', error)
        local own
        own = listen('d', function() own:Release() own = nil collectgarbage() return true end))");
    // Nothing in the script holds the dispatchers of a, b and c, so they must survive this
    // collection by themselves.
    scripts.state.CollectGarbage();
    Fire(1);
    Fire(2);
    // The last one added hears first. After the first event b is dropped because it did not return
    // true, and d because it released itself, even though it returned true. An error does not end
    // a dispatcher, so c hears the second event along with a.
    EXPECT_EQ(scripts.Text("heard"), "d1c1b1a1c2a2");
    // The record was a local in Fire and is gone by now, so the script's value must not depend on
    // it.
    EXPECT_EQ(scripts.Text("first.mContextInfo .. first.count"), "JarNews1");
}

TEST_F(BoundJars, TimersRunByTheTimeThatIsGivenThem) {
    scripts.Run(R"(
        rung = ''
        local every = Timer.Every(1, function() rung = rung .. 'e' end)
        Timer.After(2.5, function() rung = rung .. 'a' Timer.Cancel(every) end))");
    // Ten steps of 0.5 make 5 seconds. The repeating timer rings at 1 and 2, then the one at 2.5
    // cancels it, so the rings due at 3, 4 and 5 never come.
    for (int step = 0; step < 10; ++step)
        scripts.state.AdvanceTimers(0.5);
    EXPECT_EQ(scripts.Text("rung"), "eea");
}

}  // namespace
