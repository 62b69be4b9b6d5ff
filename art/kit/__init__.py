"""Everything a model script needs: from kit import *"""
import math
import random

import numpy as np

from .palette import COLOURS, mix, rgb
from .shapes import ball, box, cone, gleam, hose, prism, ring, skin, split, slab, smooth_line, tube, turned, two_sided, wing
from .thing import Thing
