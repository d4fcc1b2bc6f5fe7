#pragma once

#include <string>

#include "app/lua/bindings/bindings.h"
#include "app/lua/state.h"

// A Lua state with all bindings, for one test. Make the services that the script needs first:
//
//     ScriptBench scripts;
//     EXPECT_EQ(scripts.Text("Util.IsInDungeon()"), "false");
//     EXPECT_THAT(scripts.ErrorOf("Util.GetMatchPlayerWithIndex(7)"), HasSubstr("index"));
class ScriptBench {
public:
    ScriptBench() {
        state.OpenOwnLibrary();
        for (const VoApp::BindAction bind : VoApp::BindActions())
            bind(binder);
    }

    // Runs statements, and throws their error.
    VoBase::ScriptValue Run(const std::string& statements) { return state.Run(statements, "test"); }
    // What `tostring` makes of an expression.
    std::string Text(const std::string& expression) {
        return std::get<std::string>(Run("return tostring((" + expression + "))"));
    }
    // Empty if the statements run through.
    std::string ErrorOf(const std::string& statements) try {
        Run(statements);
        return {};
    } catch (const VoApp::Lua::ScriptError& error) {
        return error.what();
    }

    VoApp::Lua::State state;
    VoApp::Lua::Binder binder{state};
};
