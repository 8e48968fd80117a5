namespace Zivazo;

public static class StringExtensions2
{
    /// <summary>The text behind a localization key, with the arguments filled in.</summary>
    public static string GetLocalization(this string key, params object[] args) =>
        args.Length == 0 ? key : $"{key} {string.Join(' ', args)}";
}
