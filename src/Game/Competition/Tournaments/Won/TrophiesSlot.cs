namespace Harbinet.Tournament;

/// <summary>The reel of cups in the time machine. It turns until it is told on which cup to stop.</summary>
public sealed class TrophiesSlot : Component
{
    /// <summary>From one cup to the next, and how many are in sight or about to be.</summary>
    const float Pitch = 300;
    const int Places = 3;

    /// <summary>Cups a second while it turns freely.</summary>
    const float scrollSpeed = 9;
    const double SlowingTime = 2.5;

    readonly List<Image> containers = [];
    string[] allTrophies = [];
    float position;
    bool isFree;

    public static Element Build() => Driven<TrophiesSlot>(static reel => Window(
        [.. Enumerable.Range(0, Places).Select(_ =>
            Icon("tournament/cup-unknown", 264).At(new Vector2(0.5f), pivot: new Vector2(0.5f)).Out<Image>(reel.containers.Add))]));

    /// <param name="allTrophies">The ids of the cups, in the order of the reel.</param>
    public void Init(string[] allTrophies)
    {
        Tweens.Kill(this);
        (this.allTrophies, isFree) = (allTrophies, allTrophies.Length > 0);
    }

    /// <summary>Slows down, and comes to rest on that cup.</summary>
    public void StopSlot(string trophyId, Action rollFinished)
    {
        isFree = false;
        var turns = MathF.Ceiling(position / allTrophies.Length) + 1;
        var target = turns * allTrophies.Length + Math.Max(0, Array.IndexOf(allTrophies, trophyId));
        Tweens.To(() => position, Show, target, SlowingTime).SetEase(Ease.OutCubic).SetTarget(this).OnComplete(() =>
        {
            Show(target % allTrophies.Length);
            FXController.Instance?.PlaySound(SoundId.extractedSymbol);
            rollFinished();
        });
    }

    protected override void OnUpdate()
    {
        if (isFree)
            Show((position + scrollSpeed * Time.DeltaTime) % allTrophies.Length);
    }

    void Show(float place)
    {
        position = place;
        var looks = ServiceLocator.TrophiesManager.ConfigOrPackaged.TrophiesDictionary;
        var first = (int)MathF.Floor(place + 0.5f) - 1;
        foreach (var (i, image) in containers.Index())
        {
            var id = allTrophies[(first + i + allTrophies.Length) % allTrophies.Length];
            image.Sprite = looks.GetValueOrDefault(id)?.trophy ?? Sprites.Get("tournament/cup-unknown");
            image.RectTransform.AnchoredPosition = new Vector2(0, (first + i - place) * Pitch);
        }
    }
}

/// <summary>The time machine: the reel, and the button that stops it.</summary>
public sealed class TrophiesSlotManager : Component
{
    public TrophiesSlot reel = null!;
    public Button rollButton = null!;

    string trophyKey = "";
    Action? FinishedRolling;

    public static Element Build() => Driven<TrophiesSlotManager>(static machine => Area(
        Picture("ui/stage-plum").Size(408, 348).At(new Vector2(0.5f), 0, -110, new Vector2(0.5f)),
        TrophiesSlot.Build().Size(400, 340).At(new Vector2(0.5f), 0, -110).Out<TrophiesSlot>(reel => machine.reel = reel),
        Picture("tournament/time-machine").At(new Vector2(0.5f)),
        SunButton("tournament_stop_reel".GetLocalization(), machine.RollTrophy).Named("stop").Size(520, 126).At(new Vector2(0.5f), 0, -540)
            .Out<Button>(button => machine.rollButton = button)
            .Out<UIAudioButton>(static audio => audio.soundId = SoundId.handleDown))).Size(720, 900);

    /// <summary>The cup on which the next roll ends.</summary>
    public void SetTrophy(string trophy, Action slotFinishedRolling)
    {
        (trophyKey, FinishedRolling) = (trophy, slotFinishedRolling);
        InitializeScrolls();
        EnableRollButton(true);
    }

    public void RollTrophy()
    {
        EnableRollButton(false);
        reel.StopSlot(trophyKey, () => FinishedRolling?.Invoke());
    }

    public void EnableRollButton(bool enabled) => rollButton.SceneObject.SetActive(enabled);

    public void InitializeScrolls() =>
        reel.Init([.. (ServiceLocator.RuzuraDeze?.MergedTournaments ?? []).Select(static cup => cup.id).Where(static id => id.Length > 0)]);
}
