#pragma once
#include "prelude.h"

class Claim;

// An open claim in the save. It is kept as text, so that one of a kind that this version doesn't know stays as it is.
struct SavedClaim {
    static void Describe(ClassInfo<SavedClaim>& c) { c.Field("Text", &SavedClaim::text).Key("t"); }
    std::string text;
    Shared<Claim> claim; // once it was read
};
