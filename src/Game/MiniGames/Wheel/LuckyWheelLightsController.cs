namespace Harbinet.LuckyWheel;

/// <summary>A ring of bulbs. At rest every second one is lit.</summary>
public sealed class LuckyWheelLightsController : Component
{
    /// <summary>In their order round the ring.</summary>
    public Image[] lightsOn = [];

    public int loops = 5;
    public float lightFadeDuration = 0.9f;

    /// <summary>From one bulb to the next.</summary>
    public float lightOnDelay = 0.045f;

    Sequence? _currentSequence;

    public void DoClockwiseLightCarousel() => DoLightCarousel(clockwise: true, loops);

    public void DoCounterClockwiseLightCarousel() => DoLightCarousel(clockwise: false, loops);

    /// <summary>A light that runs round the ring.</summary>
    public void DoLightCarousel(bool clockwise, int _loops) =>
        Blink(_loops, place => lightOnDelay * (clockwise ? place : lightsOn.Length - place));

    /// <summary>The whole ring flashes.</summary>
    public void DoTurnOnAll(int _loops, float delay) => Blink(_loops, _ => delay);

    protected override void OnEnable() => Rest();

    void Rest()
    {
        foreach (var (place, light) in lightsOn.Index())
            light.Color = Color.White.WithAlpha(place % 2 == 0 ? 1 : 0);
    }

    void Blink(int times, Func<int, float> delayOf)
    {
        _currentSequence?.Kill();
        _currentSequence = new Sequence();
        foreach (var (place, light) in lightsOn.Index())
        {
            light.Color = Color.White;
            _currentSequence.Insert(delayOf(place), light.TweenFade(0, lightFadeDuration).SetLoops(times));
        }

        _currentSequence.SetTarget(this).OnComplete(Rest);
    }
}

/// <summary>Which of several spins is running.</summary>
public sealed class LuckyWheelCounterController : Component
{
    public TextLabel counterText = null!;

    Sequence? _showSequence;

    public Task SetCounterText(long counterAmount) => Run(new Sequence()
        .InsertCallback(0.15, () => counterText.Text = $"{counterAmount}°")
        .Append(counterText.Transform.TweenScale(1, 0.1).SetEase(Ease.InOutQuad))
        .Append(counterText.Transform.TweenScale(1.2f, 0.1).SetEase(Ease.InOutQuad))
        .Append(counterText.Transform.TweenScale(1, 0.1).SetEase(Ease.InOutQuad)));

    public Task ShowText()
    {
        counterText.Text = "";
        counterText.SceneObject.SetActive(true);
        counterText.Color = counterText.Color.WithAlpha(0);
        return counterText.TweenFade(1, 0.2).SetEase(Ease.InOutQuad).ToTask();
    }

    public Task HideText() => counterText.TweenFade(0, 0.2).SetEase(Ease.InOutQuad).OnComplete(() =>
    {
        counterText.Text = "";
        counterText.SceneObject.SetActive(false);
    }).ToTask();

    Task Run(Sequence sequence)
    {
        _showSequence?.Kill();
        _showSequence = sequence;
        return sequence.SetTarget(this).ToTask();
    }
}
