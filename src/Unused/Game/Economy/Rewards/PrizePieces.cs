namespace Harbinet.Economy;

/// <summary>Hands a press on to whatever the prize under it does.</summary>
public sealed class IngredientRewardButton : Component
{
    Action? _onButtonClick;

    public void Fill(Action? onButtonClick) => _onButtonClick = onButtonClick;

    public void OnButtonClick() => _onButtonClick?.Invoke();
}

/// <summary>Says how many stickers a container holds.</summary>
public sealed class CollectableContainer : Component
{
    public TextLabel collectableItemAmount = null!;

    public void SetCollectableAmount(int amount) => collectableItemAmount.Text = $"x{amount}";
}

/// <summary>Shows the frames of a currency one after the other. Each icon starts at another, so that a heap doesn't turn in step.</summary>
public sealed class RotatingCurrencyIcon : Component
{
    public CurrencyType currency;
    public Sprite[] coinFrames = [], tokenFrames = [], xpFrames = [];
    public float frameDuration = 0.05f;

    int currentFrame;
    float nextFrameChange;

    public Sprite[] frames => currency switch
    {
        CurrencyType.Coins => coinFrames,
        CurrencyType.Tokens => tokenFrames,
        CurrencyType.XP => xpFrames,
        _ => [],
    };

    protected override void OnEnable() => (nextFrameChange, currentFrame) = (0, Chance.Shared.Next(coinFrames.Length));

    protected override void OnUpdate()
    {
        if (frames.Length == 0 || (nextFrameChange -= Time.DeltaTime) > 0)
            return;
        (nextFrameChange, currentFrame) = (frameDuration, (currentFrame + 1) % frames.Length);
        GetComponent<Image>()!.Sprite = frames[currentFrame];
    }
}

/// <summary>One burst of coins and tokens.</summary>
public sealed class ParticleFountain : Component
{
    public ParticleSystem tokenParticle = null!;
    public ParticleSystem coinParticle = null!;

    public void SetBursts(int tokens, int coins)
    {
        SetBurst(tokenParticle, tokens);
        SetBurst(coinParticle, coins);
    }

    static void SetBurst(ParticleSystem emitter, int count)
    {
        emitter.Bursts.Clear();
        emitter.Bursts.Add(new ParticleBurst(0, Math.Min(count, short.MaxValue)));
    }
}

/// <summary>Lets one or two of an offer's goods spill out.</summary>
public sealed class SpecialOfferCurrencyEmitter : Component
{
    public Sprite[] particleSprites = [];
    public ParticleSystem Particle = null!;

    public void EmitRandom()
    {
        Particle.Sprite = particleSprites[Chance.Shared.Next(particleSprites.Length)];
        Particle.Emit(Chance.Shared.Next(1, 3));
    }
}

/// <summary>Raises one of two events for the way the window lies: at once, and at every change.</summary>
public sealed class OrientationChangedEngineEvent : Component
{
    /// <summary>Waits until the layout has followed.</summary>
    public bool oneFrameAgo = true;

    public SceneEvent toPortrait = new();
    public SceneEvent toLandscape = new();

    protected override void OnEnable()
    {
        if (oneFrameAgo)
            OrientationManager.OrientationChangedOneFrameAgo += OnChanged;
        else
            OrientationManager.OrientationChanged += OnChanged;
        Tell();
    }

    protected override void OnDisable()
    {
        OrientationManager.OrientationChangedOneFrameAgo -= OnChanged;
        OrientationManager.OrientationChanged -= OnChanged;
    }

    void OnChanged(object? sender, OrientationChangedEventArgs change) => Tell();

    void Tell() => (ScreenShape.IsLandscape ? toLandscape : toPortrait).Invoke();
}
