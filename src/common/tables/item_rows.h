#pragma once

#include "common/tables/game_data.h"

// Everything that can be owned, and where it can be bought.

// Anything that can be counted. Origin is 0 for what the game keeps count of by itself, 1 for what only the server
// changes.
struct DSItem : GameData_IntKey {
    int32_t Live = 0, Origin = 0;
    std::string Type, Icon;
    LocalizedText Title_, Desc_;
    FIELDS(Live, Origin, Type, Icon, Title_, Desc_)
    static constexpr TableInfo Table{
        Rows::Unique, 0xF1C44480,
        Exactly("Type", "gold heart water stone shellfish advertisement_point advertisement_pass ticket_gold "
                        "ticket_heart ticket_randombox event_key event_point heart_gauge foodstuff whale_food "
                        "whale_color facilities_prop character_prop character_color character_animation npc_particle "
                        "aquarium aquarium_pet aquarium_prop sound mood special package_character"),
        Resource("Icon")};
};

// What an item costs when it is bought by itself.
struct DSItem_Saleprice : GameData_IntKey {
    int32_t SalePriceItemID = 0;
    std::string SalePriceValue;
    FIELDS(SalePriceItemID, SalePriceValue)
    static constexpr TableInfo Table{Rows::Unique, 0xB166F964, Refers("Key SalePriceItemID", "Item"),
                                     Amount("SalePriceValue")};
};

// A bonus for owning items of a group, for at most Limit of them.
struct DSItem_Mysticability : GameData_IntKey {
    int32_t CapabilityValue = 0, GroupID = 0, Limit = 0;
    FIELDS(CapabilityValue, GroupID, Limit)
    static constexpr TableInfo Table{Rows::Grouped, 0x0217B987, Refers("Key", "Capability"),
                                     Refers("GroupID", "Item_Mysticability_Group")};
};

// A member of such a group.
struct DSItem_Mysticability_Group : GameData_IntKey {
    int32_t ItemID = 0;
    FIELDS(ItemID)
    static constexpr TableInfo Table{Rows::Grouped, 0xD59EB7C8, Refers("ItemID", "Item")};
};

// Something for sale. What it holds is a row of the same id in the table of its kind.
struct DSProducts : GameData_IntKey {
    int32_t EnabledPackageList = 0;
    std::string Display, ValueText, ProductType;
    int32_t RepeatPurchases = 0, RepeatPurchasesCoolDown = 0;
    std::string EndOfSale, PaymentType, PaymentValue;
    int32_t SubstituteItemID = 0, SubstituteItemValue = 0;
    FIELDS(EnabledPackageList, Display, ValueText, ProductType, RepeatPurchases, RepeatPurchasesCoolDown, EndOfSale,
           PaymentType, PaymentValue, SubstituteItemID, SubstituteItemValue)
    static constexpr TableInfo Table{Rows::Unique,
                                     0xDBC86B5F,
                                     OneOf("ProductType", "gamemoney package randombox ticket"),
                                     OneOf("PaymentType", "iap stone shellfish advertisement bought -"),
                                     Refers("SubstituteItemID", "Item"),
                                     Resource("Display")};
};

// A product in a section of the shop.
struct DSProducts_Display : GameData_StrKey {
    int32_t ProductID = 0;
    FIELDS(ProductID)
    static constexpr TableInfo Table{Rows::Grouped, 0x736813B0, Refers("ProductID", "Products")};
};

// An amount of a currency for sale, with a bonus for the first purchase.
struct DSProducts_Gamemoney : GameData_IntKey {
    int32_t ItemID = 0, ItemValue = 0, FirstPurchaseItemID = 0, FirstPurchaseItemValue = 0;
    LocalizedText Text_;
    FIELDS(ItemID, ItemValue, FirstPurchaseItemID, FirstPurchaseItemValue, Text_)
    static constexpr TableInfo Table{Rows::Unique, 0x726B65B9, Refers("Key", "Products"),
                                     Refers("ItemID FirstPurchaseItemID", "Item")};
};

// A box of surprises.
struct DSProducts_Randombox : GameData_IntKey {
    std::string RandomRewardType;
    int32_t Repeat = 0;
    std::string Model, Thumbnail;
    LocalizedText Title_, Desc_;
    FIELDS(RandomRewardType, Repeat, Model, Thumbnail, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0xA9108777, Refers("Key", "Products"),
                                     Refers("RandomRewardType", "Randomrewards"), Resource("Model Thumbnail")};
};

// A ticket for sale.
struct DSProducts_Ticket : GameData_IntKey {
    int32_t ItemID = 0, ItemValue = 0;
    std::string Thumbnail;
    LocalizedText Title_, Desc_;
    FIELDS(ItemID, ItemValue, Thumbnail, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0x48E09A26, Refers("Key", "Products"), Refers("ItemID", "Item"),
                                     Resource("Thumbnail")};
};

// How a package looks in the shop.
struct DSPackage : GameData_IntKey {
    std::string Icon, Banner, Thumbnail;
    LocalizedText Title_, Desc_;
    FIELDS(Icon, Banner, Thumbnail, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0x73368B2C, Refers("Key", "Package_Setting"),
                                     Resource("Icon Banner Thumbnail")};
};

// A thing in a package.
struct DSPackage_Setting : GameData_IntKey {
    int32_t ItemID = 0;
    std::string Count;
    LocalizedText Desc_;
    FIELDS(ItemID, Count, Desc_)
    static constexpr TableInfo Table{Rows::Grouped, 0x3AC530B1, Refers("ItemID", "Item"), Amount("Count")};
};

// What may come out of a box or a nest. Bold ones are the rare finds.
struct DSRandomrewards : GameData_StrKey {
    int32_t Weight = 0, PackageID = 0, Bold = 0;
    FIELDS(Weight, PackageID, Bold)
    static constexpr TableInfo Table{Rows::Grouped, 0x71E60CB4, Refers("PackageID", "Package_Setting")};
};

// The shop whose offers change.
struct DSRotation_Shop : GameData_IntKey {
    int32_t Setting = 0;
    FIELDS(Setting)
    static constexpr TableInfo Table{Rows::Unique, 0xB8EB38B5, Refers("Setting", "Rotation_Shop_Setting")};
};

// An offer that may come up there.
struct DSRotation_Shop_Setting : GameData_IntKey {
    int32_t Index = 0, Limit = 0, Weight = 0, PackageID = 0;
    std::string PaymentType, PaymentValue;
    FIELDS(Index, Limit, Weight, PackageID, PaymentType, PaymentValue)
    static constexpr TableInfo Table{Rows::Grouped, 0xFD7605A6, Refers("PackageID", "Package_Setting"),
                                     OneOf("PaymentType", "stone shellfish advertisement"), Amount("PaymentValue")};
};

// What the store of this machine sells for money, by the name that it has there (Products.PaymentValue).
struct DSStore_Catalogue : GameData_StrKey {
    std::string Currency, DisplayPrice;
    LocalizedText Title_;
    FIELDS(Currency, DisplayPrice, Title_)
    static constexpr TableInfo Table{Rows::Unique, 0x5C0A7E19};
};

// What a new player starts with: of the items ("item"), the helpers ("npc") or the facilities ("facilities").
struct DSInitial_Payment : GameData_StrKey {
    int32_t ID = 0;
    std::string Value;
    FIELDS(ID, Value)
    static constexpr TableInfo Table{Rows::Grouped, 0xBA22747C, Exactly("Key", "item npc facilities"), Amount("Value")};
};
