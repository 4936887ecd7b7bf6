"""Icons for the edge of the home scene and for offers. They have their own atlas: in the atlas of its event, each icon would
keep all pictures of that event in memory."""
import coffer
import courtyard
import flowers
import lanterns
import seaside
import stall
from panels import enlarged

ATLASES = {"Pictures/Icons": {
    "Coffer": enlarged(coffer.whole, 0.29), "Pomegranate": enlarged(courtyard.pomegranate, 0.87), "Tulips": enlarged(flowers.PICTURES["Tulips"], 0.43),
    "Lantern": enlarged(lanterns.PICTURES["Lit2"], 0.63), "Hut": enlarged(seaside.hut, 0.87), "Key": enlarged(seaside.key, 0.87), "Stamp": enlarged(stall.stamp, 0.58)}}
