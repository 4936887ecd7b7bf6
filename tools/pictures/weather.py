"""Draws lamplight and snow: white spots that fade towards the edge. Their width is one world unit."""
from studio import picture

SIZE = 108


def spot(*opacities):
    """Draws a spot. `opacities` are at equal distances from the middle to the edge."""
    stops = "".join(f'<stop offset="{at / (len(opacities) - 1):.3f}" stop-color="#fff" stop-opacity="{opacity}"/>' for at, opacity in enumerate(opacities))
    half = SIZE // 2
    return picture(SIZE, SIZE, f'<defs><radialGradient id="spot">{stops}</radialGradient></defs><circle cx="{half}" cy="{half}" r="{half}" fill="url(#spot)"/>')


ATLASES = {"Pictures/Weather": {"LampLight": lambda: spot(1, 0.96, 0.85, 0.68, 0.48, 0.29, 0.14, 0.04, 0),
                                "Snowflake": lambda: spot(1, 1, 0.9, 0.35, 0)}}
