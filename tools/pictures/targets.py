"""The board's picture for each kind of target."""
TARGETS = {
    **{colour: colour for colour in ("Red", "Yellow", "Green", "Blue", "Purple", "Cyan")},
    "DropCollect": "Spice", "ItemHV": "RocketHorizontal", "ItemArea": "Bomb", "ItemAll": "Rainbow", "ItemCross": "Plane",
    "ItemAnyItem": "SpecialsIcon", "ClearIce": "IceIcon", "ClearGrass": "GrassIcon", "Jelly": "JellyIcon",
    "Cake": "CakeAlone", "Foam": "Honeycomb", "PropBlocker": "Biscuit1", "SnowMan": "Slice", "Nut": "Nut2", "FindHidden": "PopsicleIcon",
    "WaterDrop": "WaterDropIcon", "WaterDrop2": "LatherIcon", "Cherry": "Cherries", "Paint": "BucketIcon", "MusicBox": "MusicBox1",
    "DogRock": "Puppy", "SpreadingIce": "SpreadingIceIcon", "PopCorn": "Popcorn", "ColorRocket": "ColourRocketIcon", "Boulder": "Boulder3",
    "DiscolorBall": "BallIcon",
}
