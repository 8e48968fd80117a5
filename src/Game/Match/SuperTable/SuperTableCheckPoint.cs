using System.Collections;

namespace Zivazo;

/// <summary>One step of the ladder: its prize, its number or a tick, and a socket for each victory that it takes.</summary>
public sealed class SuperTableCheckPoint : Component
{
    public const float Width = 140;
    public const float GemSize = 54;

    const string MissingVictoriesKey = "super_table_missing_victories", MissingVictoryKey = "super_table_missing_victory";
    const double BalloonTime = 2;

    static readonly string[] Gifts = ["small", "medium", "big", "grand"];

    readonly List<Image> _gems = [];
    Image prize = null!, circleImg = null!;
    TextLabel checkPointNumberText = null!, missingVictoriesText = null!;
    SceneObject glow = null!, baloonTextContainer = null!;
    RectTransform baloonGemContainer = null!;
    int _missingVictories;
    Action? _redeemAction;

    /// <summary>One of its sockets is empty only until a gem has flown in.</summary>
    public bool AwaitsGem { get; private set; }

    /// <summary>The first empty socket.</summary>
    public Transform? NextGemTransform => _gems.Find(gem => gem.Sprite == Sprites.Get("icons/gem-socket"))?.Transform;

    public static Element Build() => Area().Size(Width, 36).Named("step").With<SuperTableCheckPoint>(it => it.Transform.Build(
        Picture("ui/glow").Size(330, 330).At(new Vector2(0.5f), 0, 130).Do(built => it.glow = built),
        Icon("chests/gift-small", 250).At(new Vector2(0.5f), 0, 24, new Vector2(0.5f, 0.08f)).Named("step-prize")
            .Out<Image>(built => it.prize = built).Pressable(it.ShowBaloonVictories),
        Picture("ui/step-later").Out<Image>(built => it.circleImg = built).Containing(
            Text("", 36, weight: FontWeight.ExtraBold).Fill(bottom: 4).Out<TextLabel>(built => it.checkPointNumberText = built)),
        Picture("ui/pill-dark").At(new Vector2(0.5f), 0, -98).Containing(Row(0)).Do(built => it.baloonGemContainer = built.RectTransform!),
        Balloon("down", false, Text("", 28).Out<TextLabel>(built => it.missingVictoriesText = built))
            .Size(250, 76).At(new Vector2(0.5f), 0, 290).Hidden().Do(built => it.baloonTextContainer = built)));

    /// <param name="gems">The victories between the step before and this one, of which the player has <paramref name="owned"/>.</param>
    /// <param name="redeemAction">Given while the prize can be collected.</param>
    public void Initialize(int number, int gems, int owned, int missing, bool isGift, Action? redeemAction, bool animateGem)
    {
        (_missingVictories, _redeemAction, AwaitsGem) = (missing, redeemAction, animateGem);
        var (isComplete, isReady) = (owned >= gems, redeemAction is not null);
        var isCurrent = !isComplete && missing <= gems;
        circleImg.Sprite = Sprites.Get(isComplete ? "ui/step-done" : isCurrent ? "ui/step-current" : "ui/step-later");
        (checkPointNumberText.Text, checkPointNumberText.Color) = (isComplete ? "" : $"{number}", isCurrent ? Theme.OnSun : Color.White);
        var picture = isGift ? $"chests/gift-{Gifts[Math.Min(number, Gifts.Length) - 1]}" : "chests/super-table";
        prize.Sprite = Sprites.Get(!isComplete ? picture : !isReady ? picture + "-open" : isGift ? picture + "-ready" : picture);
        prize.Color = isComplete && !isReady ? Color.White.WithAlpha(0.55f) : Color.White;
        glow.SetActive(isReady);
        if (isReady)
            prize.SceneObject.AddComponent<SuperTablePrizeAnimatorRandomizer>();
        missingVictoriesText.Text = (missing < 2 ? MissingVictoryKey : MissingVictoriesKey).GetLocalization(missing);
        ShowGems(gems, owned - (animateGem ? 1 : 0));
        StopAllRoutines();
        StartRoutine(RemindOfMissingVictories(number));
    }

    public void FillNextGem()
    {
        if (NextGemTransform is not { } socket)
            return;
        socket.GetComponent<Image>()!.Sprite = Sprites.Get("icons/gem");
        socket.TweenPunchScale(new Vector3(0.5f), 0.4, vibrations: 4);
        AwaitsGem = false;
    }

    /// <summary>A tap on the prize collects it, or tells how far away it is.</summary>
    public void ShowBaloonVictories()
    {
        StopAllRoutines();
        if (_missingVictories < 1)
            _redeemAction?.Invoke();
        else
            ShowMissingVictories();
    }

    public void ShowMissingVictories()
    {
        if (_missingVictories < 1 || baloonTextContainer.ActiveSelf)
            return;
        var balloon = baloonTextContainer.Transform;
        baloonTextContainer.SetActive(true);
        balloon.LocalScale = Vector3.One;
        new Sequence().Append(balloon.TweenPunchScale(new Vector3(0.15f), 0.2, vibrations: 1, elasticity: 0))
            .AppendInterval(BalloonTime)
            .Append(balloon.TweenScale(0.01f, 0.15))
            .SetTarget(this).OnComplete(() => baloonTextContainer.SetActive(false));
    }

    /// <summary>The steps speak up one after the other, twice.</summary>
    IEnumerator RemindOfMissingVictories(int number)
    {
        yield return new WaitForSeconds(number + 7);
        ShowMissingVictories();
        yield return new WaitForSeconds(number + 20);
        ShowMissingVictories();
    }

    void ShowGems(int gems, int filled)
    {
        var row = baloonGemContainer.Children[0];
        row.Clear();
        _gems.Clear();
        baloonGemContainer.SizeDelta = new Vector2(gems * GemSize + 28, 72);
        for (var i = 0; i < gems; i++)
            Icon(i < filled ? "icons/gem" : "icons/gem-socket", GemSize).Out<Image>(_gems.Add)(row);
    }
}

/// <summary>Lets a prize that can be collected fidget now and then, never quite the same way.</summary>
public sealed class SuperTablePrizeAnimatorRandomizer : Component
{
    const float speedMin = 0.8f, speedMax = 1.2f;
    const double Rest = 1.6;

    protected override void OnStart()
    {
        var seconds = 0.7 / float.Lerp(speedMin, speedMax, Chance.Shared.NextSingle());
        var move = Chance.Shared.Next(2) == 0
            ? Transform.TweenPunchRotation(new Vector3(0, 0, 8), seconds, vibrations: 7)
            : Transform.TweenPunchScale(new Vector3(0.08f, 0.14f, 0), seconds, vibrations: 4);
        move.SetDelay(Rest).OnComplete(OnStart);
    }
}
