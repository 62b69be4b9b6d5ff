/*
 * Keeps the game's tables in one singleton and finds rows in them by row class and key. One macro
 * list, GAME_TABLES, is expanded into forward declarations, table members, lookup overloads and,
 * in the .cpp, the loading order. Before Load the tables are empty and lookups find nothing.
 * GetData, HasData, RowOf and RowsOf go through TableOf, which picks the table at compile time,
 * and on to its Find. The tables own the rows, so what these functions return lasts only until
 * ClearData, Load(true) or the end of the manager.
 */
#pragma once

#include <type_traits>

#include "common/singleton.h"
#include "common/tables/table.h"

// Every table of the game, in the order in which they are loaded: how its rows are kept, and its name.
#define GAME_TABLES(X)                                                                                                 \
    X(Unique, Aquarium)                                                                                                \
    X(Unique, Aquarium_Pet)                                                                                            \
    X(Unique, Aquarium_Prop)                                                                                           \
    X(Grouped, Aquarium_Setting)                                                                                       \
    X(Unique, Attendance)                                                                                              \
    X(Grouped, Attendance_Setting)                                                                                     \
    X(Unique, Banner)                                                                                                  \
    X(Unique, Buff)                                                                                                    \
    X(Grouped, Buff_Setting)                                                                                           \
    X(Unique, Capability)                                                                                              \
    X(Unique, Character)                                                                                               \
    X(Unique, Character_Animation)                                                                                     \
    X(Unique, Character_Color)                                                                                         \
    X(Unique, Character_Prop)                                                                                          \
    X(Grouped, Character_Setting)                                                                                      \
    X(Unique, Facilities)                                                                                              \
    X(Grouped, Facilities_Setting)                                                                                     \
    X(Grouped, Facilities_Unlockconditions)                                                                            \
    X(Unique, Facilities_Worker)                                                                                       \
    X(Grouped, Facilities_Worker_Feed)                                                                                 \
    X(Unique, Facilities_Worker_Info)                                                                                  \
    X(Unique, Facilities_Worker_Scenario)                                                                              \
    X(Grouped, Facilities_Worker_Setting)                                                                              \
    X(Unique, Gameevent)                                                                                               \
    X(Unique, Gameevent_Setting)                                                                                       \
    X(Unique, Gamesetting)                                                                                             \
    X(Grouped, Guide)                                                                                                  \
    X(Grouped, Guide_Setting)                                                                                          \
    X(Grouped, Initial_Payment)                                                                                        \
    X(Unique, Item)                                                                                                    \
    X(Unique, Item_Saleprice)                                                                                          \
    X(Unique, Languege)                                                                                                \
    X(Unique, Looting_Setting)                                                                                         \
    X(Unique, Mail)                                                                                                    \
    X(Unique, Mail_Notification)                                                                                       \
    X(Unique, Maintheme)                                                                                               \
    X(Unique, Mood)                                                                                                    \
    X(Unique, Npc)                                                                                                     \
    X(Unique, Npc_Replacement)                                                                                         \
    X(Grouped, Npc_Setting)                                                                                            \
    X(Unique, Package)                                                                                                 \
    X(Grouped, Package_Setting)                                                                                        \
    X(Unique, Plant)                                                                                                   \
    X(Grouped, Plant_Setting)                                                                                          \
    X(Unique, Playgift)                                                                                                \
    X(Unique, Products)                                                                                                \
    X(Grouped, Products_Display)                                                                                       \
    X(Unique, Products_Gamemoney)                                                                                      \
    X(Unique, Products_Randombox)                                                                                      \
    X(Unique, Products_Ticket)                                                                                         \
    X(Grouped, Randomrewards)                                                                                          \
    X(Unique, Rotation_Shop)                                                                                           \
    X(Grouped, Rotation_Shop_Setting)                                                                                  \
    X(Unique, Seasonpass_Questlist)                                                                                    \
    X(Unique, Seasonpass_Setting)                                                                                      \
    X(Unique, Sound)                                                                                                   \
    X(Unique, Special)                                                                                                 \
    X(Grouped, Special_Feed)                                                                                           \
    X(Unique, Special_Scenario)                                                                                        \
    X(Unique, Special_Setting)                                                                                         \
    X(Unique, Stickerpack)                                                                                             \
    X(Grouped, Stickerpack_List)                                                                                       \
    X(Unique, Stringtable)                                                                                             \
    X(Unique, Whale_Achievements)                                                                                      \
    X(Grouped, Whale_Achievementslist)                                                                                 \
    X(Unique, Whale_Color)                                                                                             \
    X(Grouped, Whale_Emotion)                                                                                          \
    X(Unique, Whale_Food)                                                                                              \
    X(Unique, Whale_Foodquest)                                                                                         \
    X(Grouped, Whale_Foodstuff)                                                                                        \
    X(Unique, Whale_Level)                                                                                             \
    X(Grouped, Whale_Level_Setting)                                                                                    \
    X(Unique, Whale_Message)                                                                                           \
    X(Unique, Whale_Prop)                                                                                              \
    X(Unique, Whale_Quest)                                                                                             \
    X(Unique, Whale_Questlist)                                                                                         \
    X(Unique, Whale_Recipe)                                                                                            \
    X(Unique, Whale_Status)                                                                                            \
    X(Grouped, Whale_Status_Setting)                                                                                   \
    X(Unique, Nest_Reward)                                                                                             \
    X(Unique, Character_Affection_Level)                                                                               \
    X(Unique, Character_Affection_Doing)                                                                               \
    X(Unique, Character_Affection_Message)                                                                             \
    X(Unique, Character_Affection_Rewards)                                                                             \
    X(Unique, Aquarium_Rewards)                                                                                        \
    X(Unique, Traveler)                                                                                                \
    X(Unique, Seasonpass_Display)                                                                                      \
    X(Grouped, Item_Mysticability)                                                                                     \
    X(Grouped, Item_Mysticability_Group)                                                                               \
    X(Unique, Character_Prop_Recommend)                                                                                \
    X(Unique, Store_Catalogue)

// Names the row classes without defining them, so that a reader of one table doesn't have to
// include the headers of them all. The table members below can do with that: member functions of a
// class template are instantiated only when used, and RowTypeOf, which needs the whole row class,
// is called by the table constructors, which the .cpp instantiates. Code that reads a field of a
// row has to see the full class.
#define DECLARE_ROW(kind, name) struct DS##name;
// X(Unique, Item) becomes struct DSItem; here, and the kind goes unused. A new entry also needs a
// row class of that name whose Table has the same Rows kind, its header included in the .cpp, and
// a file under Binary/ with the name from the list.
GAME_TABLES(DECLARE_ROW)
#undef DECLARE_ROW

// All that the game knows without asking its server. A reader also includes the header with the row class
// (common/tables/*_rows.h).
//     const auto* item = TableDataManager::GetData<DSItem>(itemID);               // has to be there
//     if (const auto* price = RowOf<DSItem_Saleprice>(itemID)) …                  // may be missing
//     for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(id)) …    // of a grouped table
//     for (const DSMail& mail : TableDataManager::TableOf<DSMail>()) …
// Rows stay where they are until ClearData, so everybody keeps pointers to them.
class TableDataManager : public Singleton<TableDataManager> {
public:
    // UnLoaded until the first Load and after ClearData. Loading from the start of Load, and still
    // so after a Load that failed, which only its result tells apart. Loaded once the loop over
    // the tables has come to its end.
    enum class eStatus : uint8_t { UnLoaded, Loading, Loaded };

    // Has to be defined where the row classes are complete, since each table's constructor calls
    // RowTypeOf, which makes a sample row. It reads no files; it creates the empty tables and
    // collects their addresses in m_dataList.
    TableDataManager();
    ~TableDataManager() override;

    // Reads every table that is still empty. False at the first one that can't be read: those before it stay, and the
    // next call goes on from there. With reload, everything is read anew.
    bool Load(bool reload = false);
    // Destroys the rows but not the tables: references from TableOf stay usable, while row
    // pointers and RowLists don't. Load(true) begins with this, even if the reading then fails, so
    // whoever keeps a row across a reload has to look it up again.
    void ClearData();
    // For looking at what isn't for sale yet: every item counts as live until the tables are loaded anew.
    void ItemDataLiveSetting();
    eStatus Status() const { return m_status; }
    // The tables in the order of their loading.
    std::span<TableBase* const> DataList() const { return {m_dataList.data(), m_dataList.size()}; }

    // The row under a key (a number or a text, as the table has them), in a grouped table the one at the index. What
    // isn't there is logged and gives null: RowOf is for what may be missing.
    template<class T, class Key> static const T* GetData(const Key& key, int32_t index = 0) {
        // Held as a TableBase, so that one Find(key, index) serves both kinds of table. The type
        // of the key chooses between the overloads of Under for int32_t and string_view. A number
        // looked up in a table with text keys finds nothing, since Add fills only the index for
        // its table's key type.
        const TableBase& table = TableOf<T>();
        // With three rows under key 5 in a grouped table, index 0 to 2 gives a row, and 3 or -1
        // gives null. With unique keys the index is passed over: key 5 gives its one row at any
        // index.
        const void* row = table.Find(key, index);
        // Each miss writes an error line, so a caller for whom absence is normal asks HasData or
        // RowOf instead.
        if (!row) LogMissing(table, key, index);
        return static_cast<const T*>(row);
    }
    // The same lookup as in GetData, without the error line. In a grouped table the index makes it
    // a test of size: HasData<DSPackage_Setting>(id, 2) is true only when at least three rows
    // stand under that id.
    template<class T, class Key> static bool HasData(const Key& key, int32_t index = 0) {
        // Two arguments reach TableBase::Find, which the one-argument Find of the derived tables
        // would hide without their using declaration.
        return TableOf<T>().Find(key, index) != nullptr;
    }
    // The table of a row class.
    template<class T> static const auto& TableOf() { return Instance().Table(std::type_identity<T>()); }

// X(Grouped, Package_Setting) becomes GroupedTable<DSPackage_Setting> m_tablePackage_Setting. The
// members are public and can be changed through the manager, while TableOf gives them out as
// const.
#define DECLARE_TABLE(kind, name) kind##Table<DS##name> m_table##name;
    GAME_TABLES(DECLARE_TABLE)
#undef DECLARE_TABLE

private:
// Gives each row class its own overload of Table. TableOf passes an empty tag such as
// std::type_identity<DSItem>, and overload resolution picks the member, so no search runs, and a
// row class that isn't in GAME_TABLES doesn't compile. The return type keeps the kind: Find with
// one key gives a pointer from a UniqueTable and a RowList from a GroupedTable, so RowOf fits only
// unique tables and RowsOf only grouped ones.
#define FIND_TABLE(kind, name)                                                                                         \
    const kind##Table<DS##name>& Table(std::type_identity<DS##name>) const { return m_table##name; }
    GAME_TABLES(FIND_TABLE)
#undef FIND_TABLE

    static void LogMissing(const TableBase& table, int32_t key, int32_t index);
    // The overload that writes the line; the one for numbers turns its key into text and calls
    // this. Both are defined in the .cpp, so the templates above need neither the log header nor
    // the definition of RowType.
    static void LogMissing(const TableBase& table, std::string_view key, int32_t index);

    // Addresses of the table members above, in GAME_TABLES order, filled by the constructor and
    // left alone afterwards. It owns nothing. Through it, Load and ClearData handle the tables
    // without knowing their row classes.
    std::vector<TableBase*> m_dataList;
    // Set by Load and ClearData only. Lookups don't check it: after a failed Load they still find
    // the rows of the tables read before the failure.
    eStatus m_status = eStatus::UnLoaded;
};
extern template class Singleton<TableDataManager>;

// The row under a key; null when there is none.
template<class T, class Key> const T* RowOf(const Key& key) { return TableDataManager::TableOf<T>().Find(key); }
// All rows under a key of a grouped table.
template<class T, class Key> RowList<T> RowsOf(const Key& key) { return TableDataManager::TableOf<T>().Find(key); }
