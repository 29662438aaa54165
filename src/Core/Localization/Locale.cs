namespace Core.Localization;

/// <summary>The languages of the game. The choice is stored by name in the device's settings.</summary>
public enum Locale
{
    EN = 0,
    RU = 1,
    FR = 2,
    DE = 3,
    ES = 4,
    PT = 5,
    JA = 6,
    KO = 7,
    ZH = 8,
    IT = 9,
    AR = 10,
}
