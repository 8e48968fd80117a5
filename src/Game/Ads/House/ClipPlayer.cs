namespace Harbinet.Ads;

/// <summary>
/// Plays one clip over everything and across changes of scene. The game runs on below it; only a minimised window stops it.
/// </summary>
public sealed class ClipPlayer : Component, ICancelHandler
{
    const float QuietMusic = 0.25f;
    const double PartsApart = 0.09, PopTime = 0.32, FadeTime = 0.2;

    // The ring moves in steps, so that most frames need no drawing.
    const double RingStepsPerSecond = 5;

    internal Transform stage = null!;
    internal TextLabel caption = null!, count = null!;
    internal Image ring = null!, soundSign = null!;
    internal SceneObject closeButton = null!, busySign = null!;

    readonly TaskCompletionSource<bool> ended = new();
    readonly int firstFrame = Time.FrameCount;
    HouseClip clip = null!;
    Popup? question;
    SceneObject? formerlySelected;
    double seconds;

    // The clip begins when it has faded in. That also keeps it from ending a frame before the server's count does.
    double played = -FadeTime;
    int shownBeat = -1, shownStep = -1;
    bool isRewarded, isMuted;

    /// <summary>True when it has run to its end, false when the player has closed it. It stays in sight until it is dismissed.</summary>
    public Task<bool> Ended => ended.Task;

    bool IsAsking => question is { IsOpen: true };

    public static ClipPlayer Play(HouseClip clip, int seconds, bool isRewarded)
    {
        var canvas = SharedParts.Layer("Clip", SharedParts.ClipOrder, Area());
        canvas.AddComponent<CanvasGroup>(static group => group.Alpha = 0).TweenFade(1, FadeTime).SetUpdate(true);
        return canvas.AddComponent<ClipPlayer>(player =>
        {
            (player.clip, player.seconds, player.isRewarded) = (clip, seconds, isRewarded);
            canvas.Transform.Build(ClipLook.Screen(player, clip));
        });
    }

    public void Dismiss()
    {
        Enabled = false;
        GetComponent<CanvasGroup>()!.TweenFade(0, FadeTime).SetUpdate(true).OnComplete(() => Destroy(SceneObject));
    }

    internal void AskToClose()
    {
        if (Ended.IsCompleted || IsAsking)
            return;
        if (isRewarded)
            question = Popup.Open(Transform, "Leave the clip", static () => NoticeShape,
                ClipLook.Question(leave: Leave, stay: Stay), Stay, isCalm: false);
        else
            Leave();
    }

    internal void SwitchSound()
    {
        isMuted = !isMuted;
        soundSign.Color = Color.White.WithAlpha(isMuted ? 0.35f : 1);
        MusicController.Instance.Duck(isMuted ? 0 : QuietMusic);
    }

    void ICancelHandler.OnCancel()
    {
        if (IsAsking)
            Stay();
        else
            AskToClose();
    }

    protected override void OnEnable()
    {
        formerlySelected = EventSystem.Selected;
        MusicController.Instance.Duck(QuietMusic);
    }

    protected override void OnDisable()
    {
        MusicController.Instance?.Duck(1);
        EventSystem.SetSelected(formerlySelected.OrNull());
    }

    protected override void OnUpdate()
    {
        // Escape goes to what is selected, and must not reach the screens below.
        if (EventSystem.Selected != SceneObject)
            EventSystem.SetSelected(SceneObject);
        if (World.IsPaused || IsAsking || Ended.IsCompleted)
            return;

        played = Math.Min(seconds, played + (Time.FrameCount > firstFrame ? Time.UnscaledDeltaTime : 0));
        ShowTime();
        ShowBeat(Math.Min(clip.Beats.Length - 1, (int)(played / seconds * clip.Beats.Length)));
        if (played < seconds)
            return;
        closeButton.SetActive(false);
        busySign.SetActive(isRewarded);
        ended.SetResult(true);
    }

    void Leave() => ended.TrySetResult(false);

    void Stay() => question?.Close();

    void ShowTime()
    {
        var step = (int)(played * RingStepsPerSecond);
        if (step == shownStep)
            return;
        shownStep = step;
        ring.FillAmount = (float)(1 - played / seconds);
        count.Text = $"{Math.Min(seconds, Math.Ceiling(seconds - played))}";
    }

    void ShowBeat(int beat)
    {
        if (beat == shownBeat)
            return;
        shownBeat = beat;
        stage.Clear();
        caption.Text = $"clip_{clip.Id}_{beat + 1}".GetLocalization();
        foreach (var (index, part) in clip.Beats[beat].Index())
        {
            var built = part(stage).Transform;
            var scale = built.LocalScale;
            built.LocalScale = default;
            built.TweenScale(scale, PopTime).SetEase(Ease.OutBack).SetDelay(index * PartsApart).SetUpdate(true);
        }

        if (!isMuted)
            FXController.Instance?.PlaySound(SoundId.playCard);
    }
}
