using Zivazo;

namespace Harbinet.Players;

/// <summary>The short notices about players.</summary>
static class PlayerToast
{
    public const float Seconds = 3.5f;

    public static void Info(string key, params object[] args) => ToastManager.Show(key.GetLocalization(args) ?? key, ToastType.Info, Seconds);

    public static void Error(string key, params object[] args) => ToastManager.Show(key.GetLocalization(args) ?? key, ToastType.Error, Seconds);
}
