namespace Harbinet.Localization;

/// <summary>The languages in which the server and a few screens bring texts of their own.</summary>
public enum Locale
{
    EN = 0,
    IT = 1,
    FR = 2,
    DE = 3,
}
