using System.Collections;
using Harbinet.Foundation.Async;

namespace Zivazo;

/// <summary>
/// Darkens the screen and takes all input while something slow goes on. It counts who needs it, so waits may overlap. The
/// guarded waits give up after a while, say so, and lead to a safe screen.
/// </summary>
public sealed class BlackOverlayLoadingComponent : GenericHideableCanvasSingleton<BlackOverlayLoadingComponent>, IDisposable
{
    /// <summary>Seconds. What takes no longer would only flicker; input is taken from the first moment.</summary>
    const float Unseen = 0.4f;

    const float FadeIn = 0.25f;
    const float FadeOut = 0.35f;

    public float defaultTimeoutSeconds = 30;
    public string defaultRedirectSceneName = "HomePanel";
    public CanvasGroup canvas = null!;
    public SceneObject container = null!;
    public string defaultToastTimeoutKey = "RequestError";

    bool _hiding;
    int runningCoroutines;
    SceneObject? formerlySelected;

    /// <summary>Somebody is waiting under it, so the back key must not leave the screen.</summary>
    public static bool IsHeld => Instance is { runningCoroutines: > 0 };

    static BlackOverlayLoadingComponent Present
    {
        get
        {
            if (Instance is null)
                SharedParts.Ensure();
            return Instance!;
        }
    }

    /// <summary>Stays until the handle is disposed or <see cref="Hide"/> is called, once for each call.</summary>
    public static BlackOverlayLoadingComponent Show()
    {
        Present.Hold();
        return Present;
    }

    public static void Hide() => Present.Release();

    /// <summary>For several calls: a server may leave each without an answer, and the screen is dark no longer than for one.</summary>
    /// <returns>Whether the work has ended by then. Else it goes on.</returns>
    public static async Task<bool> ShowDuring(Task work)
    {
        using var overlay = Show();
        return await Task.WhenAny(work, Frames.RealDelay(overlay.defaultTimeoutSeconds)) == work;
    }

    public static void ShowUntil(Func<bool> condition, Action? onComplete = null)
    {
        var overlay = Present;
        LogShow(overlay);
        ShowUntil(condition, overlay.defaultTimeoutSeconds, overlay.defaultToastTimeoutKey, overlay.defaultRedirectSceneName, onComplete);
    }

    /// <param name="condition">Looked at once in each frame.</param>
    /// <param name="onComplete">Runs when the condition came true, not after a time-out.</param>
    public static void ShowUntil(
        Func<bool> condition, float timeoutSeconds, string toastKey, string redirectSceneName, Action? onComplete = null)
    {
        var overlay = Present;
        LogShow(overlay);
        overlay.Hold();
        overlay.StartRoutine(overlay.WaitFor(condition, timeoutSeconds, toastKey, redirectSceneName, onComplete));
    }

    public static void ShowWithPromise(Promise promise)
    {
        var overlay = Present;
        ShowWithPromise(promise, overlay.defaultTimeoutSeconds, overlay.defaultToastTimeoutKey, overlay.defaultRedirectSceneName);
    }

    /// <summary>A rejected promise counts as one that never ends.</summary>
    public static void ShowWithPromise(Promise promise, float timeoutSeconds, string toastKey, string redirectSceneName)
    {
        var hasEnded = false;
        promise.Then(() => hasEnded = true).Done();
        ShowUntil(() => hasEnded, timeoutSeconds, toastKey, redirectSceneName);
    }

    /// <summary>Empty texts stand for the overlay's own.</summary>
    public static void OnTimeOut(string? toastKey, string? redirectSceneName)
    {
        var overlay = Present;
        ToastManager.ShowLocalized(string.IsNullOrEmpty(toastKey) ? overlay.defaultToastTimeoutKey : toastKey, ToastType.Error);
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            string.IsNullOrEmpty(redirectSceneName) ? overlay.defaultRedirectSceneName : redirectSceneName, null);
    }

    void IDisposable.Dispose() => Hide();

    void Hold()
    {
        MakeVisible();
        runningCoroutines++;
    }

    void Release()
    {
        runningCoroutines--;
        if (runningCoroutines < 1)
            Vanish();
    }

    void MakeVisible()
    {
        if (hideableCanvas.IsActive && !_hiding)
            return;
        Tweens.Kill(canvas);
        if (!hideableCanvas.IsActive)
        {
            canvas.Alpha = 0;
            formerlySelected = EventSystem.Selected;
        }

        _hiding = false;
        container.SetActive(true);
        canvas.TweenFade(1, FadeIn).SetDelay(Unseen);
        hideableCanvas.Show();
        container.GetOrAdd<KeyGuard>();
        EventSystem.SetSelected(container);
    }

    void Vanish()
    {
        if (!hideableCanvas.IsActive || _hiding)
            return;
        Tweens.Kill(canvas);
        _hiding = true;
        canvas.TweenFade(0, FadeOut).OnComplete(() =>
        {
            hideableCanvas.Hide();
            _hiding = false;
            if (EventSystem.Selected == container)
                GiveKeyboardBack();
            container.SetActive(false);
        });
    }

    void GiveKeyboardBack()
    {
        // Whoever has looked for a name may go on writing it.
        if (formerlySelected.OrNull()?.GetComponent<SubmitInputField>() is { } field)
            field.WriteOn();
        else
            EventSystem.SetSelected(formerlySelected);
    }

    IEnumerator WaitFor(Func<bool> condition, float timeoutSeconds, string toastKey, string redirectSceneName, Action? onComplete)
    {
        var start = Time.Now;
        bool? holds;
        do
        {
            yield return null;
            // Behind the notice of a lost line, the time begins anew, as that of a call does.
            if (ConnectionLostComponent.IsShown)
                start = Time.Now;
            holds = Ask(condition);
        }
        while (holds == false && start + timeoutSeconds >= Time.Now);

        Release();
        Log.Info("[BlackOverlayLoadingComponent] Hide Call " + runningCoroutines);
        if (holds == true)
            onComplete?.Invoke();
        else
            OnTimeOut(toastKey, redirectSceneName);
    }

    /// <returns>None when it trips: it would do so again, and the screen mustn't stay dark for good.</returns>
    static bool? Ask(Func<bool> condition)
    {
        try
        {
            return condition();
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            return null;
        }
    }

    static void LogShow(BlackOverlayLoadingComponent overlay) =>
        Log.Info($"[BlackOverlayLoadingComponent] Show Call {overlay.runningCoroutines}");

    /// <summary>
    /// Keeps Escape from what lies below. It goes to sleep with the overlay, so that whoever gives the keyboard
    /// back later gives it to nobody.
    /// </summary>
    sealed class KeyGuard : Component, ICancelHandler
    {
        void ICancelHandler.OnCancel() { }
    }
}
