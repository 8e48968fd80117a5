using Harbinet.Engine;

namespace Zivazo;

public enum ToastType
{
    Info,
    Error,
}

/// <summary>Short messages that go away by themselves.</summary>
public static class ToastManager
{
    public static void ShowLocalized(string key, ToastType type, float seconds) => Show(key.GetLocalization(), type, seconds);

    public static void Show(string text, ToastType type, float seconds) => Log.Info($"[Toast] {type}: {text}");
}
