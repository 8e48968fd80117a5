using Harbinet.Economy;

namespace Harbinet.MiniGames;

public sealed partial class NewPlinkoPanelViewController
{
    /// <summary>So many ways are drawn, and the one with the shortest hops is taken: those the eye can follow.</summary>
    const int DrawnWays = 150;

    public Button[] startButtons = [];
    public SceneObject plinkoBall = null!, hand = null!, usedStart = null!;

    /// <summary>By the index of the start.</summary>
    public Transform[] starts = [];

    public NewPlinkoPrizesContainer slots = null!;
    public NewPlinkoPathFinder pathFinder = null!;

    /// <summary>Where the ball waits between two drops.</summary>
    public Transform offTransform = null!;

    public float randomnessFactor = 0.35f;
    public StepSequencePlayer sequencerController = null!;
    public PlinkoFallTweenAction fall = null!;
    public PlinkoFlights flights = null!;

    /// <summary>Points and stars that a ball has won gather here.</summary>
    public SceneObject extraCurrencyHeader = null!;

    public Image extraCurrencyIconSocket = null!;
    public TextLabel extraCurrencyAmount = null!;

    /// <summary>Where each point of the ball's way is now: a turned window gives the board other proportions.</summary>
    Func<Vector3>[] way = [];

    Transform? _currentStart;
    bool isDropping;

    public void OnButtonClick(int startIndex)
    {
        // A panel that has just come may still wait for its board.
        if (isDropping || slots.Slots.Count == 0 || newPlinkoDataModel.CurrentPlinkoData is not NewPlinkoPlayableData data)
            return;
        if (Balances.Of(Consts.CurrencyPlinkoPlay) < 1)
        {
            NavigateToPlinkoBallPurchasePopup(noCurrencyContainer);
            return;
        }

        // Balls that were just bought may still be counted up.
        Tweens.Kill(plinkoBallAmount);
        SetupPlinkoBallAmount(Balances.Of(Consts.CurrencyPlinkoPlay), 0);
        // The panel hears of the last ball's answer a moment after its starts have opened.
        (_nextPrizeIndex, _willCompleteBoard) = (data.CurrentBoard.nextPrizeIndex, data.WillCompleteBoard);
        isDropping = true;
        SetStartsInteractable(false);
        newPlinkoDataModel.SetIsPlaying();
        _currentStart = starts[startIndex];
        usedStart.SetActive(true);
        usedStart.Transform.Position = startButtons[startIndex].Transform.Position;
        fall.Path = FindPath(startIndex);
        way = [.. fall.Path.Select(PlaceOf)];
        CgaController.Wait = true;
        newPlinkoDataModel.Play();
        SetBallStartPosition();
        sequencerController.Play();
    }

    protected override void OnUpdate()
    {
        if (!isDropping)
            return;
        for (var point = 0; point < way.Length; point++)
            fall.Path[point] = way[point]();
        if (sequencerController.Current is not { IsActive: true })
            plinkoBall.Transform.Position = fall.Path[^1];
    }

    public void SetBallStartPosition()
    {
        plinkoBall.SetActive(true);
        plinkoBall.Transform.Position = _currentStart!.Position;
        plinkoBall.Transform.LocalScale = new Vector3(0.5f, 0.5f, 1);
        plinkoBall.Transform.TweenScale(1, fall.jumpDuration).SetEase(Ease.OutQuad);
    }

    public void SetBallOffPosition()
    {
        plinkoBall.Transform.Position = offTransform.Position;
        plinkoBall.SetActive(false);
    }

    public void RedeemRewards() => newPlinkoDataModel.RedeemPrizes();

    public void UpdateExpWon() => newPlinkoDataModel.UpdateExpWon();

    public void UpdateDataAfterPlay()
    {
        if (!_willCompleteBoard)
        {
            CgaController.Wait = false;
            EndDrop();
            newPlinkoDataModel.UpdateDataAfterPlay();
            return;
        }

        // The starts stay closed: the panel opens anew after the chest.
        EmitExpParticle(slots.Slots[_nextPrizeIndex].Rest, 1);
        plinkoExpProgressScript.CompleteProgress(1.25f);
        Tweens.Call(2, () =>
        {
            isDropping = false;
            newPlinkoDataModel.UpdateDataAfterPlay();
        }).SetTarget(this);
    }

    /// <summary>Called when the ball has come to its slot, where it lies until the server has paid.</summary>
    public void OnBallLanded() => Land().Forget();

    async Task Land()
    {
        var slot = slots.Slots[_nextPrizeIndex];
        slot.IsLit = true;
        var isPaid = await newPlinkoDataModel.Answer;
        if (!isDropping || !this.IsPresent())
            return;
        if (!isPaid)
        {
            slot.IsLit = false;
            ToastManager.ShowLocalized("plinko_not_counted", ToastType.Error);
            CgaController.Wait = false;
            EndDrop();
            newPlinkoDataModel.GiveUpDrop();
            return;
        }

        RedeemRewards();
        plinkoBall.Transform.TweenScale(0, 0.2).SetEase(Ease.InBack);
        await Frames.Delay(0.75, this);
        if (!isDropping)
            return;
        if (!_willCompleteBoard)
            UpdateExpWon();
        await Frames.Delay(0.35, this);
        if (!isDropping)
            return;
        slot.IsLit = _willCompleteBoard;
        UpdateDataAfterPlay();
    }

    void EndDrop()
    {
        isDropping = false;
        SetBallOffPosition();
        SetStartsInteractable(true);
    }

    /// <summary>The panel is left while a ball falls. It is paid all the same, and the next visit goes on from there.</summary>
    void AbandonDrop()
    {
        Tweens.Kill(this);
        if (!isDropping)
            return;
        isDropping = CgaController.Wait = false;
        sequencerController.Stop();
        newPlinkoDataModel.GiveUpDrop();
    }

    void SetStartsInteractable(bool isInteractable)
    {
        usedStart.SetActive(false);
        foreach (var start in startButtons)
            start.Interactable = isInteractable;
    }

    Vector3[] FindPath(int startIndex)
    {
        var (prize, last) = (_nextPrizeIndex, slots.Slots.Count - 1);
        return Enumerable.Range(0, DrawnWays).Select(_ =>
        {
            var target = prize == 0 ? 0 : prize == last ? prize - 1 : Chance.Shared.Next(prize - 1, prize + 1);
            return (Vector3[])
                [starts[startIndex].Position, .. pathFinder.GetOtherPath(startIndex, target, randomnessFactor), slots.Slots[prize].Rest];
        }).MinBy(static way => way.Zip(way.Skip(1), static (from, to) => (to.X - from.X) * (to.X - from.X)).Sum())!;
    }

    Func<Vector3> PlaceOf(Vector3 point)
    {
        if (Array.Find(pathFinder.GetComponentsInChildren<NewPlinkoPathNode>(), peg => peg.GetDestination() == point) is { } peg)
            return peg.GetDestination;
        return point == _currentStart!.Position ? () => _currentStart.Position : () => slots.Slots[_nextPrizeIndex].Rest;
    }

    void OnPlinkoRewardWon(BaseAmount reward, int index)
    {
        var position = slots.Slots[index].Rest;
        switch (reward.id)
        {
            case Consts.CurrencyPlinkoExp:
                EmitExpParticle(position, (int)reward.amount);
                break;
            case "league.coinPoint" or "currency.monthlyCoins":
                var icon = reward.id == "league.coinPoint" ? "icons/championship-point" : "icons/monthly-coin";
                extraCurrencyIconSocket.Sprite = Sprites.Get(icon);
                extraCurrencyAmount.Text = $"+{reward.amount}";
                Pop(extraCurrencyHeader);
                flights.Fly(icon, position, extraCurrencyIconSocket.Transform.Position, reward.amount,
                    SoundId.plinkoExtraCurrency);
                break;
            default:
                Log.Error($"[PLINKO] Won unhandled currency {reward.id}; please check the implementation");
                break;
        }
    }

    void EmitExpParticle(Vector3 startPoint, int amount) =>
        flights.Fly(
            "icons/plinko-xp", startPoint, plinkoExpProgressScript.plinkoExpProgressBar.Transform.Position, amount, SoundId.plinkoBalloon);
}

/// <summary>Icons that fly from one place to another, and the sparks that the ball leaves.</summary>
public sealed class PlinkoFlights : Component
{
    const double Flight = 0.65, SparkEvery = 0.05;
    const int MostIcons = 50;
    static readonly Color Pink = Color.Hex("FFB3D9");

    double nextSpark;

    /// <summary>Sparks while it is active.</summary>
    public SceneObject Ball { get; set; } = null!;

    /// <param name="from">In the world, like <paramref name="to"/>.</param>
    public void Fly(string icon, Vector3 from, Vector3 to, long count, SoundId sound)
    {
        count = Math.Min(MostIcons, count);
        for (var i = 0; i < count; i++)
        {
            var isHeard = i % 5 == 0;
            Tweens.Call(i * Math.Min(0.12, 1.6 / count), () =>
            {
                var flying = Kit.Icon(icon, 76)(Transform);
                flying.Transform.Position = from;
                var aside = new Vector3(Chance.Between(-60, 60), Chance.Between(20, 90), 0) * Transform.LocalToWorld.M22;
                if (isHeard)
                    FXController.Instance?.PlaySound(sound);
                new Sequence().Append(flying.Transform.TweenMove(from + aside, Flight * 0.35).SetEase(Ease.OutQuad))
                    .Append(flying.Transform.TweenMove(to, Flight * 0.65).SetEase(Ease.InQuad))
                    .AppendCallback(() => Destroy(flying)).SetTarget(flying.Transform);
            }).SetTarget(this);
        }
    }

    protected override void OnUpdate()
    {
        if (!Ball.ActiveSelf || Time.Now < nextSpark || !Tweens.IsTweening(this) && Ball.Transform.LocalScale.X < 0.99f)
            return;
        nextSpark = Time.Now + SparkEvery;
        var spark = Kit.Icon("ui/spark", Chance.Between(20, 34), Pink)(Transform);
        spark.Transform.SetAsFirstSibling();
        spark.Transform.Position =
            Ball.Transform.Position + new Vector3(Chance.Between(-14, 14), Chance.Between(-14, 14), 0) * Transform.LocalToWorld.M22;
        spark.GetComponent<Image>()!.TweenFade(0, 0.5).SetEase(Ease.InQuad).OnComplete(() => Destroy(spark));
    }
}
