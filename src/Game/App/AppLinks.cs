using Harbinet.Engine;
using Zivazo;

namespace Harbinet.App;

/// <summary>Where the game sends the player when it leaves its window: assets/settings/AppLinks.json.</summary>
public sealed class AppLinks
{
    public string supportMail = "";
    public string storePage = "";
    public string socialPage = "";
    public string terms = "";

    public static AppLinks Current => ServiceLocator.Kept(SettingsAsset.Load<AppLinks>);

    public static void OpenStore() => Application.OpenUrl(Current.storePage);

    /// <summary>Opens the player's mail program with a prepared mail.</summary>
    public static void WriteToSupport(string subject, string body) =>
        Application.OpenUrl($"mailto:{Current.supportMail}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}");

    /// <summary>A text of the tables as a mail needs it.</summary>
    public static string MailText(string key, string fallback, params ReadOnlySpan<object?> args) =>
        (key.GetLocalization() is { Length: > 0 } text ? text.Replace("<br>", "\n") : fallback).FillIn(fallback, args);
}
