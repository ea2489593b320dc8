/*
 * Replaces the key before the base class handles the enabling; an empty list leaves the key as it
 * was.
 */
#include "data/language/changing_text.h"

#include "data/collections/choose_fresh.h"

void ChangingText::OnEnabled() {
    if (!textKeys.empty()) textKey = textKeys[ChooseFresh("Read", textKeys)];
    TMPLocalize::OnEnabled();
}
