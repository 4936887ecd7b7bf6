#pragma once

/// The names of these values are used in the paths of texts, fonts and pictures.
enum class LanguageCode { None = -1, EN, PT, RU, DE, FR, KO, JA, ZHTW, ZH, ES, IT, FA, Last };
