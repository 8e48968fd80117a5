namespace Harbinet.Economy;

/// <summary>A container that can be opened: two pictures that lie exactly over each other.</summary>
public sealed record ChestAnimatedTemplate(Sprite closed, Sprite open)
{
    /// <summary>Fills the socket.</summary>
    public AnimatedChest Instantiate(Transform socket) => Area().Named("Chest")(socket).AddComponent<AnimatedChest>(chest =>
    {
        // It squashes and stretches on the ground that it stands on.
        chest.RectTransform.Pivot = new Vector2(0.5f, 0.12f);
        chest.picture = chest.SceneObject.AddComponent<Image>(it => (it.Sprite, it.RaycastTarget) = (closed, false));
        chest.open = open;
    });
}

/// <summary>A container on the screen. It drops in, strains and bursts open, and gives a start at every tap.</summary>
public sealed class AnimatedChest : Component
{
    /// <summary>Seconds from <see cref="SetEnter"/> until a chest has burst open.</summary>
    public const float EnterTime = 1.25f;
    public const float ExitTime = 0.5f;

    const float DropHeight = 900;
    static readonly Vector3 Squashed = new(1.16f, 0.82f, 1);
    static readonly Vector3 Stretched = new(0.9f, 1.16f, 1);

    public Image picture = null!;
    public Sprite open = null!;

    Action? onChestClicked;
    Sequence? motion;

    /// <summary>Lets the chest itself be tapped.</summary>
    public void Init(Action? clicked)
    {
        onChestClicked = clicked;
        picture.RaycastTarget = clicked is not null;
        if (clicked is not null && GetComponent<Button>() is null)
            SceneObject.AddComponent<Button>().OnClick.AddListener(OnChestClicked);
    }

    public void OnChestClicked() => onChestClicked?.Invoke();

    /// <param name="opens">A packet waits for the player instead.</param>
    public void SetEnter(bool opens = true)
    {
        var entrance = Begin();
        RectTransform.AnchoredPosition = new Vector2(0, DropHeight);
        Transform.LocalScale = Vector3.Zero;
        entrance.Append(RectTransform.TweenAnchorPositionY(0, 0.3f).SetEase(Ease.InQuad))
            .Join(Transform.TweenScale(Stretched, 0.2f))
            .AppendCallback(static () => FXController.Instance?.PlaySound(SoundId.unlockSound))
            .Append(Transform.TweenScale(Squashed, 0.08f))
            .Append(Transform.TweenScale(1, 0.22f).SetEase(Ease.OutBack));
        if (opens)
            Burst(entrance.Append(Transform.TweenPunchRotation(new Vector3(0, 0, 7), 0.5f, 12)));
    }

    public void SetIdle() => Begin();

    public void SetClicked() => Burst(Begin());

    public void SetExit() => Begin()
        .Append(Transform.TweenScale(Squashed, 0.15f))
        .Append(Transform.TweenScale(0, ExitTime - 0.15f).SetEase(Ease.InBack));

    protected override void OnDisable() => motion?.Kill();

    Sequence Begin()
    {
        motion?.Kill();
        (RectTransform.AnchoredPosition, Transform.LocalScale, Transform.LocalRotation) = (Vector2.Zero, Vector3.One, 0);
        return motion = new Sequence();
    }

    void Burst(Sequence sequence) => sequence
        .Append(Transform.TweenScale(Squashed, 0.1f))
        .AppendCallback(Open)
        .Append(Transform.TweenScale(Stretched, 0.1f))
        .Append(Transform.TweenScale(1, 0.3f).SetEase(Ease.OutBack));

    void Open()
    {
        if (picture.Sprite != open)
            FXController.Instance?.PlayMelody(SoundId.openingSound);
        picture.Sprite = open;
    }
}
