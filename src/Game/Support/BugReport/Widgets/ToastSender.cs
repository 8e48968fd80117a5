namespace Harbinet.Support.BugReport;

/// <summary>Says what became of a report. Each toast is an object of its own.</summary>
public static class ToastSender
{
    const double FadeSeconds = 0.2;

    static Element? template;

    static ToastSender() => World.Emptied += static () => template = null;

    public static void LoadToastTemplate(Element toast) => template = toast;

    public static void SendToast(string message, float durationTime)
    {
        if (template is { } toast)
            Show(toast, message, durationTime).Forget();
    }

    static async Task Show(Element toast, string message, float seconds)
    {
        var canvas = ScreenScene.BuildCanvas("Bug report toast", MurvikToolLook.Order + 2, toast);
        DontDestroyOnLoadManager.DontDestroyOnLoad(canvas);
        canvas.GetComponent<Canvas>()!.SortingLayerName = SharedParts.TopLayer;
        canvas.GetComponentInChildren<TextLabel>(includeInactive: true)!.Text = message;
        var group = canvas.AddComponent<CanvasGroup>(static it => (it.Alpha, it.BlocksRaycasts) = (0, false));
        group.TweenFade(1, FadeSeconds);
        await Frames.Delay(seconds, canvas);
        group.TweenFade(0, FadeSeconds);
        await Frames.Delay(FadeSeconds, canvas);
        EngineObject.Destroy(canvas);
    }
}
