#pragma once

#include "common/tables/game_data.h"

// Settings, texts, languages, sounds and the photo mode.

// A number or text that tunes the game, by name. Its reader parses the value.
struct DSGamesetting : GameData_StrKey {
    std::string Value;
    FIELDS(Value)
    static constexpr TableInfo Table{Rows::Unique, 0x8E9A1116};
};

// The same for live events; every value is a whole number.
struct DSGameevent_Setting : GameData_StrKey {
    std::string Value;
    FIELDS(Value)
    static constexpr TableInfo Table{Rows::Unique, 0x8E9A1116, Amount("Value")};
};

// A text of the screens.
struct DSStringtable : GameData_IntKey {
    LocalizedText Text_;
    FIELDS(Text_)
    static constexpr TableInfo Table{Rows::Unique, 0x4C575E2E};
};

// A language on offer in the options: the key is the device's name for it.
struct DSLanguege : GameData_StrKey {
    std::string Display;
    FIELDS(Display)
    static constexpr TableInfo Table{Rows::Unique, 0xA6314327};
};

// A setting of the scene. The item of the same id gives its icon and name; AOS is the path of its scene object.
struct DSMood : GameData_IntKey {
    std::string IOS, AOS;
    FIELDS(IOS, AOS)
    static constexpr TableInfo Table{Rows::Unique, 0x2D6F47B3, Refers("Key", "Item"), Resource("IOS AOS")};
};

// Background music: Intro once, then Loop.
struct DSMaintheme : GameData_IntKey {
    std::string Type, Intro, Loop;
    FIELDS(Type, Intro, Loop)
    static constexpr TableInfo Table{Rows::Unique, 0xB4D8A7BB, Resource("Intro Loop")};
};

// A sound to rest by. The item of the same id names it.
struct DSSound : GameData_IntKey {
    std::string Type, Path;
    FIELDS(Type, Path)
    static constexpr TableInfo Table{Rows::Unique, 0xE6A75CBA, Refers("Key", "Item"), Resource("Path")};
};

// A banner of the shop.
struct DSBanner : GameData_IntKey {
    std::string Banner, Thumbnail;
    FIELDS(Banner, Thumbnail)
    static constexpr TableInfo Table{Rows::Unique, 0xC31B3885, Resource("Banner Thumbnail")};
};

// A tab of stickers in the photo mode, and the sprites of the tab when it is chosen or not.
struct DSStickerpack : GameData_IntKey {
    std::string On, Off;
    FIELDS(On, Off)
    static constexpr TableInfo Table{Rows::Unique, 0x8E3CE6B5, Refers("Key", "Stickerpack_List"), Resource("On Off")};
};

// A sticker of a pack.
struct DSStickerpack_List : GameData_IntKey {
    int32_t StickerID = 0;
    std::string Sticker;
    FIELDS(StickerID, Sticker)
    static constexpr TableInfo Table{Rows::Grouped, 0x1EAF1039, Refers("Key", "Stickerpack"), Resource("Sticker")};
};

// A page of a help popup.
struct DSGuide : GameData_StrKey {
    std::string GuideID, Thumbnail;
    LocalizedText Title_;
    FIELDS(GuideID, Thumbnail, Title_)
    static constexpr TableInfo Table{Rows::Grouped, 0x30365A69, Refers("GuideID", "Guide_Setting"),
                                     Resource("Thumbnail")};
};

// A line on a help page.
struct DSGuide_Setting : GameData_StrKey {
    std::string Icon;
    LocalizedText Title_;
    FIELDS(Icon, Title_)
    static constexpr TableInfo Table{Rows::Grouped, 0x85A06165, Resource("Icon")};
};
