/*
 * A plain list of message kinds; the values count from 0 in this order, so inserting one renumbers
 * those after it.
 */
#pragma once

// What the window "LostConnectionDialog" tells.
enum class TypeMessage {
    CheckConnection,
    FirstLoad,
    CheckConnectionFB,
    WaitForIAPInitialized,
    IAPValidationError,
    IAPSuccessful,
    ActionRequireNetwork,
    InsufficientMemory,
    ReadOnlyFolder,
    NewerVersionPlayed,
    PurchaseIsComing,
};
