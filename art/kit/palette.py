"""The colours of Brinefold, by name: soft, warm, a little faded, like painted wood.

Use them wherever a colour is asked for; a text like "#ffc94d" works as well.
"""

COLOURS = {
    # whale and sea
    "skin": "#4a7fb5", "skin_pale": "#8fc0e4", "skin_dark": "#38669a", "belly": "#fffcf2", "groove": "#d9dfe0", "blush": "#f2a3a0",
    "sea": "#55b4d3", "sea_deep": "#2e86b0", "foam": "#f2fbfb", "drop": "#a8e0f7",
    # ground
    "grass": "#8fca6b", "meadow": "#a9d977", "moss": "#74b863", "sand": "#fbe8b8", "wet_sand": "#ecd199",
    "path": "#f0d9a4", "rock": "#a9a8ad", "rock_dark": "#85858f", "earth": "#b98d62",
    # wood, leaves and petals
    "bark": "#8a5a44", "wood": "#c99665", "wood_dark": "#9c6c4a", "plank": "#dcb084",
    "leaf": "#5faf74", "leaf_dark": "#43936a", "pine": "#3f9272", "lime": "#b5d96b",
    "pink": "#f7a8b4", "rose": "#ee7f8b", "peach": "#fbc08a", "honey": "#f8cf6a", "lilac": "#bfa9ea", "sky": "#8fd0ee",
    # walls, roofs and cloth
    "wall": "#fff6e2", "wall_shade": "#f0e2c4", "red": "#ef7a5f", "blue": "#5b9fd8", "yellow": "#f9c04a",
    "purple": "#9c83d6", "teal": "#5fbfc0", "green": "#6cbd84", "orange": "#f79a4f", "stone": "#dcd8cf",
    # small things
    "gold": "#ffc94d", "white": "#fffdf6", "ink": "#2b3547", "navy": "#2f4a61", "glass": "#c5ecf5", "glow": "#ffe08a",
    "shell": "#fbd9cb", "coral": "#f58b8b", "iron": "#6f7b8c",
    # the bodies of the folk
    "oat": "#fdd38c", "cream": "#fdeeb8", "mint": "#bfe8d0", "cloud": "#cfe6f7", "petal": "#fbcfc6", "lavender": "#dccff5",
}


def rgb(colour):
    """A colour by name, "#rrggbb" or three numbers, as three sRGB numbers from 0 to 1."""
    if isinstance(colour, str):
        text = COLOURS.get(colour, colour).lstrip("#")
        return tuple(int(text[i:i + 2], 16) / 255 for i in (0, 2, 4))
    return tuple(colour)


def mix(a, b, share):
    """Between two colours: share 0 is the first, 1 the second."""
    return tuple(x + (y - x) * share for x, y in zip(rgb(a), rgb(b)))


def linear(colour):
    """As light, the way .glb files store colours."""
    return tuple(c / 12.92 if c <= 0.04045 else ((c + 0.055) / 1.055) ** 2.4 for c in rgb(colour))
