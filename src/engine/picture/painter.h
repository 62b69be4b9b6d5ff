#pragma once

#include <array>
#include <memory>
#include <vector>

#include <glm/glm.hpp>

#include "engine/picture/air.h"
#include "engine/picture/crowd.h"
#include "engine/picture/particle_painter.h"
#include "engine/picture/picture.h"
#include "engine/picture/sea_carpet.h"
#include "engine/picture/surface.h"

class Camera;
class Shader;
class Sun;

// Draws what the cameras see: for each of them whom it sees of the crowd, the sky, the water and the particles, in the
// light of the sun and of lamps.
class Painter {
public:
    Painter();
    ~Painter();

    // The first picture of a scene takes many megabytes without a graphics card. To get them from the system takes as
    // long as to draw it, so somebody else may touch each page of them before.
    static void FetchMemory();

    // All cameras: those with a texture first, then the main one onto the window, but for a part that is hidden.
    void DrawCameras(float renderScale, bool finest, Picture::Quality quality, const glm::ivec4& hidden);

    // What the main camera has seen last becomes what glReadPixels reads. Answers its size.
    glm::ivec2 BindWorld() const;

    const Picture::Statistics& Counted() const { return m_counted; }

private:
    struct ShadowMap {
        glm::mat4 toClip{1};
        float point = 0;  // how large one of it is in the world
        float depth = 0;  // how much of the sun's light a shadow takes; 0: there is none

        bool operator==(const ShadowMap&) const = default;
    };
    struct StillThing {
        const MeshOnDevice* mesh;
        std::array<glm::vec4, 3> toWorld;

        bool operator==(const StillThing&) const = default;
    };
    // Shadow and shore, which every picture shows.
    struct Maps {
        bool areForNext;  // drawn behind this picture, for the next one
        bool renewShadow;
        bool renewShore;
    };
    struct View {
        const Camera* camera;
        glm::mat4 toClip;
        glm::ivec2 size;
        glm::vec3 eye;
        SceneLight light;
        bool clears = false;  // the camera's clearing lies before it
        Crowd::Pass pass = {};
        Crowd::Pass cleared = {};  // of which some may be cleared away
        std::vector<Crowd::Fading> fading = {};
        std::vector<Crowd::Outlined> outlined = {};
    };

    float OwnLight(const Camera& camera) const;
    Maps Plan(Picture::Quality quality, bool finest);
    View LookThrough(const Camera& camera, glm::vec2 size);
    void FitShadow(const View& view);
    void FitShore(const Camera& camera);
    void Draw(const Maps& maps);
    void DrawShadow(bool keepsStill);
    void DrawShadowsOf(const Crowd::Pass& pass, float opacity = 1);
    bool HasStillShadows();
    void DrawShore();
    void Draw(const View& view, const Surface& surface);
    void HideHidden(const Surface& surface);
    void DrawOutlines(const View& view, glm::vec2 size);
    void DrawSky(const View& view);
    void DrawSea(const View& view);
    void DrawParticles(const View& view);
    void ClearLens(ParticleSystem::Shape shape, const glm::vec3& eye, size_t first);
    void KeepClear(const Camera& camera, const glm::vec3& eye);
    void DrawSprites();
    void FindLamps(const Camera& camera);
    void DrawLamplight();
    void DrawWhole();
    void SoftenTwice(const Surface& picture, Surface& between, const Surface& result, float stride);
    void ShowOnWindow(const View& view);
    void ShowOnTexture(const Camera& camera);
    static SceneLight LightFor(const Camera& camera);
    void SetLight(Shader& shader, const View& view);
    static void SetClearing(Shader& shader, const View& view, float opacity);
    static void SetFading(Shader& shader, float opacity);

    Picture::Statistics m_counted;
    Crowd m_crowd;
    SeaCarpet m_seaCarpet;
    std::vector<ParticleSystem::Particle> m_particles;
    std::vector<ParticlePainter::Sprite> m_sprites;

    bool m_isSoftware = false;
    int64_t m_frame = 0;
    Picture::Quality m_quality = Picture::Quality::High;
    const Camera* m_lastMain = nullptr;  // only to tell whether it is another one
    double m_lastTime = 0;               // of the world
    glm::vec4 m_hidden{0};               // from the lower left corner of the window to its upper right one, 0 to 1
    int m_samples = 1;
    unsigned m_fine = 0;  // a form of shaders
    int m_shadowSize = 2048;
    uint32_t m_nothing = 0;  // vertex arrays without any

    Surface m_scene;
    Surface m_finished;
    Surface m_modelOnScreen;
    Surface m_shadows[2];
    Surface* m_shadow = m_shadows;
    Surface m_stillShadow;
    Surface m_shore;
    Surface m_shoreBetween;
    Surface m_shoreSoft;
    Surface m_lamplight;
    Surface m_soft;
    Surface m_softBetween;

    ShadowMap m_cast;          // what m_shadow holds
    ShadowMap m_nextCast;      // what it is going to hold:
    Crowd::Pass m_movingPass;  // what casts shadows and moves,
    Crowd::Pass m_stillPass;   // what doesn't,
    std::vector<Crowd::Fading> m_fadingPasses;
    std::vector<StillThing> m_stillThings;
    std::vector<int> m_stillJoined;
    int m_stillVersion = 0;
    ShadowMap m_stillCast;
    bool m_isStillDrawn = false;           // whether m_stillShadow holds these two
    std::vector<glm::vec4> m_lamps;        // where they are, and how large
    std::vector<glm::vec4> m_mappedLamps;  // those that m_lamplight shows
    glm::vec3 m_lampArea{0};               // the square that they shine on: its corner, 1 / its side
    glm::mat4 m_toShoreClip{1};
    Crowd::Pass m_shorePass;
};
