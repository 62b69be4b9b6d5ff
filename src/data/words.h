#pragma once

#include <cstdint>

// The texts of the screens that several places use, for Text(Words::OneMoment).
// What only one place says has its name there.
namespace Words {
enum : int32_t {
    Yes = 1,
    No = 2,
    Ok = 3,
    New = 6,
    PutOn = 8,
    TakeOff = 9,
    SomethingWentWrong = 18,
    Notice = 19,
    NotEnoughYet = 20,
    UnlockPlaceForClothes = 21,
    IsOpen = 22,  // {0} is open!
    Cancel = 35,
    Level = 46,        // Lv.{0}
    OutOf = 47,        // {0}/{1}
    AmountEvery = 48,  // {0} every {1} s
    PerSecond = 50,    // {0} per second
    OneMoment = 55,
    TakeIt = 57,
    FeelBrandNew = 69,
    Later = 78,
    Yours = 97,  // Yours: {0}
    NewName = 406,
    WhatShallItBeCalled = 407,
    Done = 409,
    WhaleLevel = 605,  // Whale Lv.{0}
    ChangingItCosts = 712,
    FriendOf = 913,         // Friend of {0}
    DayOfFriendship = 914,  // Day {0} of friendship
    SchoolGivesPowers = 944,
    ThingsHavePowers = 945,
    Times = 1105,  // x{0}
    CantGrowFurther = 1322,
    ThankYou = 1509,
    Percent = 1538,  // {0}%
    Until = 1905,    // Until {0}
    Free = 5009,
    FoundFood = 10033,
    QuestDone = 20005,
    NiceName = 20013,
    ThatWasAllForToday = 20023,
    NotEnoughOfIt = 20024,
    NotEnoughForOffer = 20038,
    NothingIsKept = 20052,  // whom the device can't remember would be another player at every start
    TryAgain = 20053,
    CantBeSaved = 20070,
    Max = 20146,
    ItsLastDayIsOver = 20227,
    StoreIsClosed = 20240,
};
}  // namespace Words
