/*
 * Gathers the names, directories and numbers of the goals module as compile-time constants, with
 * those for debugging in a struct of their own.
 */
#pragma once

namespace vellicor::goals {

struct Constants {
    static constexpr const char* ModuleName = "todaysgoals";
    // Sent as "module_ver" with every event that GoalsEvent starts.
    static constexpr const char* ModuleVersion = "2.1.6";
    static constexpr const char* RecordsDirectory = "com.talvenor.events.todaysgoals";
    static constexpr const char* PackagesDirectory = "com.talvenor.todaysgoals";

    static constexpr int GoalsPerDay = 3;
};

struct TodaysGoalsConstantsDebug {
    static constexpr const char* ScreenNamePirk = "TDG";
    static constexpr const char* IsEnabledByDefaultDebugKey = "TodaysGoalsIsEnabledByDefaultDebug";
    static constexpr const char* DebugFilePath = "com.talvenor.events.todaysgoals/TodaysGoalsIsEnabledByDefaultDebug";
};

}  // namespace vellicor::goals
