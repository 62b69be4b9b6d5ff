/*
 * Loads and saves the whale's looks as one preference, with the props grouped by kind in the saved
 * form. The live props sit in m_datas, which converts itself to and from that form.
 */
#include "player/whale_deco.h"

#include "data/signed_in.h"
#include "data/user_prefs.h"

namespace {
constexpr const char* Key = "WhaleDecoPrefs";
constexpr int32_t Version = 1;

// The props of a kind. Skin and change mean nothing here; files have them all the same.
struct LocalData {
    int32_t m_key = 0, m_skinID = 0;
    bool m_visualChanged = false;
    std::vector<PropData> m_localPropData;
    FIELDS(m_key, m_skinID, m_visualChanged, m_localPropData)
};
struct WhaleDecoPrefs {
    int32_t m_skinID = 0;
    bool m_visualChanged = false;
    std::vector<LocalData> m_localPropData;
    FIELDS(m_skinID, m_visualChanged, m_localPropData)
};
}  // namespace

std::shared_ptr<UserData::WhaleDeco> UserData::UserWhaleDeco = OfPlayer(UserWhaleDeco);

void UserData::WhaleDeco::Load() {
    const auto prefs = UserPrefs::LoadPref<WhaleDecoPrefs>(Key, Version);
    m_skinID = prefs.m_skinID;
    m_visualChanged = prefs.m_visualChanged;
    // Each LocalData carries the props of one kind; ToSaved in Save builds the same shape again.
    m_datas.FromSaved(prefs.m_localPropData);
}

void UserData::WhaleDeco::Save() const {
    // Filled by position, so the order has to follow the fields of WhaleDecoPrefs.
    UserPrefs::SavePref(Key, WhaleDecoPrefs{m_skinID, m_visualChanged, m_datas.ToSaved<LocalData>()}, Version);
}
