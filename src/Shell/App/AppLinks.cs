using Harbinet.Protocol;

namespace Harbinet.App;

/// <summary>
/// Sends the player out of the window, to the addresses that the server names. Where that can't be done, a toast says why.
/// </summary>
public static class AppLinks
{
    const float ToastSeconds = 8;

    /// <summary>What the server has said last. It is kept on the device: support is needed most when the server can't be reached.</summary>
    public static ServerLinks Current
    {
        get => StoredRecord.Read<ServerLinks>(StoreKey) ?? new();
        set => StoredRecord.Write(StoreKey, value);
    }

    static string StoreKey => ChosenServer.PreferenceKey("ServerLinks");

    public static void OpenStore() => OpenPage(StoreURL.Value);

    public static void OpenPage(string address) => Open(address, address);

    /// <summary>Opens the player's mail program with a prepared mail.</summary>
    public static void WriteToSupport(string subject, string body) =>
        Open(
            Current.supportMail, $"mailto:{Current.supportMail}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}");

    /// <summary>A text of the tables as a mail needs it.</summary>
    public static string MailText(string key, string fallback, params ReadOnlySpan<object?> args) =>
        (key.GetLocalization() is { Length: > 0 } text ? text.Replace("<br>", "\n") : fallback).FillIn(fallback, args);

    static void Open(string address, string link)
    {
        if (address == "")
            ToastManager.ShowLocalized("link_missing", ToastType.Info);
        else if (!Application.OpenUrl(link))
            ToastManager.Show("link_not_opened".GetLocalization(address), ToastType.Info, ToastSeconds);
    }
}
