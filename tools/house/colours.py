"""The colours and materials of the home, by style."""
from house.solids import dapple, paint, stripes

IVORY, CREAM, SAND, WHITE, SOOT = "#fffaf0", "#fbeed3", "#e3c79a", "#ffffff", "#3a2c3a"
TURQUOISE, TEAL, LAPIS, RUBY, WINE, SAFFRON = "#35c2bc", "#1b8a82", "#1f62b8", "#d62f45", "#9a1c38", "#ffc12e"
ROSE, PINK, MINT, SAGE, SKY, BUTTER, LILAC = "#ffb3cd", "#ff85b2", "#a8e6c8", "#6cc4a0", "#9fdcff", "#ffe9a0", "#c9a6f2"
NIGHT, DEEP, DUSK, ORANGE, MIST, SLATE = "#454d8c", "#2b3166", "#6f78b8", "#ff8e2b", "#e3e8f4", "#8796b4"
GREENS, DRY = ("#5cc644", "#3fae4e", "#86d955"), ("#a88a4a", "#8a6a3a", "#bfa25a")
CLAY, SOIL = "#e8804f", "#6a4228"

WALNUT = dapple("#94502a", "#7c3f20", 0.1, (5, 0.6, 0.6), 0.3)
WOOD = dapple("#cf8f56", "#b9773f", 0.1, (5, 0.6, 0.6), 0.2)
OAK = dapple("#efc391", "#e2ad7a", 0.1, (5, 0.6, 0.6), 0.2)
WICKER = stripes("#f0cb8e", "#cf9c58", 0.025, "y")
STONE = dapple("#f3e3c4", "#e2cca4", 0.2)
BRASS, COPPER, STEEL, IRON = paint("#f5b62a", 0.9), paint("#e07a42", 0.8), paint("#c3cfe2", 0.8), paint("#3d4260", 0.4)
GLAZE, CHINA = paint(TURQUOISE, 0.8), paint(IVORY, 0.7)
LIGHT, PANE = paint("#fff0b8", glow=0.75), paint("#a5e2ff", 0.4, 0.7)
