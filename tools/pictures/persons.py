"""Draws the shadow below a character's feet."""
from studio import picture


def shadow():
    stops = "".join(f'<stop offset="{at}" stop-color="#2b1d2e" stop-opacity="{opacity}"/>' for at, opacity in ((0.35, 1), (0.7, 0.5), (1, 0)))
    return picture(144, 72, f'<defs><radialGradient id="fade">{stops}</radialGradient></defs><ellipse cx="72" cy="36" rx="72" ry="36" fill="url(#fade)"/>')


SINGLES = {"Pictures/Construct/Shadow": shadow}
