#pragma once

#include <string>

#include "engine/Describe.h"

namespace vellicor::host {

enum class GamesAnswer { Success, Refused, Cancelled, Failed, TimedOut, Never };

// How the desktop plays the games service: "Games" in assets/host/settings.json.
struct GamesSettings {
    std::string Folder;     // is the cloud; if empty, the folder "cloud" beside the game's data is
    bool SignedIn = false;  // the device has an account already; otherwise the player has to sign in once
    GamesAnswer SignIn = GamesAnswer::Success;
    GamesAnswer Open = GamesAnswer::Success;
    GamesAnswer Read = GamesAnswer::Success;
    GamesAnswer Write = GamesAnswer::Success;         // also of a deletion
    GamesAnswer Achievements = GamesAnswer::Success;  // of loading them and of reporting progress
    std::string Only;   // if set, saved games whose names lack this text succeed whatever the three answers say
    float Seconds = 0;  // pass before each answer

    static void Describe(auto& fields) {
        fields.template Class<GamesSettings>();
        fields("Folder", &GamesSettings::Folder, Public);
        fields("SignedIn", &GamesSettings::SignedIn, Public);
        fields("SignIn", &GamesSettings::SignIn, Public);
        fields("Open", &GamesSettings::Open, Public);
        fields("Read", &GamesSettings::Read, Public);
        fields("Write", &GamesSettings::Write, Public);
        fields("Achievements", &GamesSettings::Achievements, Public);
        fields("Only", &GamesSettings::Only, Public);
        fields("Seconds", &GamesSettings::Seconds, Public);
    }
};

}  // namespace vellicor::host
