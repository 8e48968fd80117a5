namespace Harbinet.Players;

/// <summary>The short notices about players.</summary>
static class PlayerToast
{
    public static void Info(string key, params object[] args) => ToastManager.Show(key.GetLocalization(args) ?? key, ToastType.Info);

    public static void Error(string key, params object[] args) => ToastManager.Show(key.GetLocalization(args) ?? key, ToastType.Error);
}
