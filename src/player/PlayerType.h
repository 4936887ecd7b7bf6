#pragma once

/// Who has bought nothing, who a single bargain, and all others.
enum class PlayerType { NONE_PAYER, ATTRACTIVE_PAYER, ALL_PAYER };
