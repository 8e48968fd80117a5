namespace Zivazo;

public enum ToastType
{
    Info = 0,
    Prize = 1,
    Error = 2,
    Gift = 3,
    Wait = 4,
    Key = 5,
}

/// <param name="seconds">How long the toast stays before it goes.</param>
/// <param name="anchor">Where it shows; without one the screen says.</param>
public delegate void ShowCall(string text, ToastType toastType, float seconds, Transform? anchor);

/// <summary>
/// Short messages over whatever screen is showing, which go away by themselves. One at a time: what must be seen is a
/// popup's business.
/// </summary>
public static class ToastManager
{
    const float UsualSeconds = 3.5f;

    public static event ShowCall? OnShow;

    public static void Show(string text, ToastType toastType, float seconds = UsualSeconds, Transform? anchor = null)
    {
        OnShow?.Invoke(text, toastType, seconds, anchor);
        Report(text, toastType);
    }

    /// <param name="key">A localization key.</param>
    public static void ShowLocalized(string key, ToastType toastType, float seconds = UsualSeconds, Transform? anchor = null)
    {
        var text = key.GetLocalization();
        Show(text, toastType, seconds, anchor);
        Report(text, toastType);
    }

    static void Report(string text, ToastType toastType)
    {
        if (toastType == ToastType.Error)
            Log.Exception(new Exception("Toast exception " + text));
    }
}
