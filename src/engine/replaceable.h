#pragma once

// What reaches out of the game, and in whose place tests put one of their own:
//
//     class Gallery : public Replaceable<Gallery> {
//     …
//     Gallery& Gallery::Instance() {
//         static AlbumFolders gallery;
//         return s_replacement ? *s_replacement : gallery;
//     }
template<class T> class Replaceable {
public:
    // Another one takes over until null is set.
    static void Replace(T* other) { s_replacement = other; }

protected:
    inline static T* s_replacement = nullptr;
};
