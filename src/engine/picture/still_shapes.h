#pragma once

#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

#include <glm/glm.hpp>

#include "engine/picture/mesh_on_device.h"

class Material;
class MeshRenderer;

// All that stands still, drawn as one shape where it stands in the world. Without a graphics card each thing less to
// draw spares up to a tenth of a millisecond, and a corner costs as much as many points of the picture do. So only
// those triangles are drawn that look at the eye and meet a point.
class StillShapes {
public:
    // What a material adds to the colours of the corners.
    struct Paint {
        glm::vec4 colour{1};
        float glow = 0;
        bool isLamp = false;

        static Paint Of(const Material& material);
        bool operator==(const Paint&) const = default;
    };
    // Who looks at them: an eye, the sun, or the water.
    struct Look {
        glm::mat4 toClip{1};
        glm::ivec2 size{0};       // of the picture
        bool isFine = false;      // points have several samples
        bool bothSides = false;   // also of triangles that look away
        bool needsShape = false;  // and nothing else, see MeshOnDevice::Part::OpaqueShape
    };

    StillShapes();
    ~StillShapes();
    StillShapes(const StillShapes&) = delete;
    StillShapes& operator=(const StillShapes&) = delete;

    // Takes in something that has come to rest and answers its number, or -1 when it can't now.
    int Join(const MeshRenderer& renderer, std::shared_ptr<const Mesh> mesh);
    int Find(const MeshRenderer& renderer) const;  // -1: it isn't among them
    // Whether it still has the same shape and colours. Who isn't kept for a picture leaves.
    bool Keep(int number);
    void DropOthers();

    // By the numbers that corners have for them.
    std::span<const Paint> Paints() const { return m_paints; }
    // Another one whenever something has come or gone.
    int Version() const { return m_version; }

    // Finds out what there is to draw of those things.
    void Sift(std::span<const int> numbers, const Look& look);
    // Draws what was found. Answers how many triangles that were.
    size_t Draw(MeshOnDevice::Part part, uint32_t instanceBuffer) const;

private:
    struct Triangle {
        uint32_t corners[3];   // of the thing
        uint32_t vertices[3];  // of all
    };
    struct Thing {
        const MeshRenderer* renderer = nullptr;  // null: the place is free
        std::shared_ptr<const Mesh> mesh;
        std::vector<uint8_t> paints;
        std::vector<glm::vec3> corners;  // the different places, in the world
        std::vector<uint32_t> vertices;  // one at each
        std::vector<Triangle> triangles;
        size_t opaqueTriangles = 0;
        size_t firstVertex = 0;
        bool isKept = false;
    };
    struct Room {
        size_t begin, end;
    };
    // A place in the picture, in parts of a point.
    struct Spot {
        int32_t x, y;
    };
    struct Found {
        std::vector<uint32_t> indices;
        size_t count = 0;  // of them, in use
    };

    int FindPaint(const Paint& paint);
    size_t FindRoom(size_t vertices);
    void Drop(Thing& thing);
    bool Project(const Thing& thing, const Look& look);

    std::vector<Thing> m_things;
    std::unordered_map<const MeshRenderer*, int> m_numbers;
    std::vector<Paint> m_paints;
    std::vector<int> m_wearers;  // of each of them
    std::vector<Room> m_free;    // in the buffer, in order
    size_t m_room = 0;
    size_t m_joined = 0;  // vertices, since the last picture
    int m_version = 0;

    std::vector<Spot> m_spots;
    Found m_opaque;
    Found m_seenThrough;
    uint32_t m_arrays = 0;
    uint32_t m_vertexBuffer = 0;
    uint32_t m_indexBuffer = 0;
};
