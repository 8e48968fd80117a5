namespace Harbinet.Economy;

/// <summary>One flight: a layer of its own on which icons go from where the gain happened to its counter. It outlives scenes.</summary>
public abstract class BaseCurrencyGainedAnimation : Component
{
    const float Punch = 0.15f;
    const float PunchTime = 0.1f;

    /// <summary>Seconds from one clink to the next. Nobody hears more of them, and other sounds would find no room.</summary>
    const double ClinkGap = 0.12;

    public RectTransform content = null!;
    public RectTransform startingTransform = null!;
    public RectTransform endingTransform = null!;
    public Element iconTemplate = null!;
    public CurrencyGainedConfig currencyGainedConfig = new();
    public int maxSpawnableCurrency;

    /// <summary>Seconds after which the next flight may start.</summary>
    public float intraCurrencyDelay = 0.45f;

    /// <summary>Played when a balance begins to grow.</summary>
    public SoundId? soundId;

    /// <summary>Played by each icon that lands.</summary>
    public SoundId? currencySound;

    CurrencyType currency;
    CurrencyGainedAnimationTarget? target;

    protected static CurrencyGainedAnimationsController CgaController => ServiceLocator.CgaController;

    /// <summary>Returns at once; <paramref name="onAnimationConcluded"/> follows while the icons are still flying.</summary>
    /// <exception cref="WrongAnimationParametersException">The request is another kind's.</exception>
    public void StartAnimation(BaseCurrencyAnimationParams parameters, Action? onAnimationConcluded)
    {
        var icons = Prepare(parameters);
        currency = parameters.Currency;
        var source = parameters.CustomSource.OrNull() ?? CgaController.GetCurrentSource(currency);
        startingTransform.Position = new Vector3(source?.ScreenPoint() ?? new Vector2(Screen.Width / 2, Screen.Height / 2), 0);
        FollowTarget();
        var flights = InstantiateCurrencies(parameters, icons);
        if (soundId is { } sound && parameters is DeltaBaseCurrencyAnimationParams { Delta: > 0 })
            FXController.Instance?.PlaySoundSparingly(sound, ClinkGap);
        Conclude(flights, onAnimationConcluded).Forget();
    }

    /// <summary>Tells counters and top bar what is coming, and says how many icons fly.</summary>
    protected abstract int Prepare(BaseCurrencyAnimationParams parameters);

    protected static T Expect<T>(BaseCurrencyAnimationParams parameters) where T : BaseCurrencyAnimationParams =>
        parameters as T ?? throw new WrongAnimationParametersException($"Parameters should be of type {typeof(T).Name}");

    protected override void OnLateUpdate() => FollowTarget();

    /// <summary>The counter may be sliding in, or give way to another screen's, while the icons are on their way.</summary>
    void FollowTarget()
    {
        target = CgaController.GetCurrentTarget(currency);
        if (target is not null)
            endingTransform.Position = new Vector3(target.animationTarget.ScreenPoint(), 0);
    }

    Task[] InstantiateCurrencies(BaseCurrencyAnimationParams parameters, int count) =>
    [
        .. Enumerable.Range(0, count).Select(index => iconTemplate(content).GetComponent<BaseCurrencyGained>()!
            .Fill(parameters, currencyGainedConfig, startingTransform, endingTransform, Land, index)),
    ];

    void Land()
    {
        if (target?.animationTarget.OrNull() is { } counter)
        {
            Tweens.Kill(counter);
            counter.LocalScale = Vector3.One;
            counter.TweenPunchScale(new Vector3(Punch), PunchTime, 0, 0);
        }

        if (currencySound is { } sound)
            FXController.Instance?.PlaySoundSparingly(sound, ClinkGap);
    }

    async Task Conclude(Task[] flights, Action? concluded)
    {
        await Frames.Delay(intraCurrencyDelay, this);
        concluded?.Invoke();
        await Frames.Until(() => Array.TrueForAll(flights, static flight => flight.IsCompleted), this);
        Destroy(SceneObject);
    }
}

/// <summary>A flight was given a request of another kind. Logs itself, since the queue drops it without a word.</summary>
public sealed class WrongAnimationParametersException : Exception
{
    public WrongAnimationParametersException(string message) : base(message) => Log.Error(message);
}

static class ScreenPoints
{
    /// <summary>Where the middle of an element is seen, whichever camera draws it.</summary>
    public static Vector2 ScreenPoint(this Transform element)
    {
        var world = element.TransformPoint(element is RectTransform rect ? rect.Rect.Center : Vector2.Zero);
        var camera = element.GetComponentInParent<Canvas>(includeInactive: true) is { } canvas ? canvas.RootCanvas.Camera : Camera.Main;
        return camera?.WorldToScreenPoint(new Vector3(world, 0)).AsVector2() ?? world;
    }
}
