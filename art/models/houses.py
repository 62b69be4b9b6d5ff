"""The cottages of the folk."""
from kit import *
from kit.building import *

for name, roof, wall in (("HouseRed", "red", "wall"), ("HouseBlue", "blue", "wall"), ("HouseYellow", "yellow", "wall"),
                         ("HousePurple", "purple", "wall")):
    house = Thing(name)
    cottage(house, roof, wall)
    house.mark("Door", (0, 0, 1.7))
    house.save()
