using BalloonSystem;
using Harbinet.Economy;

namespace Harbinet.LuckyWheel;

/// <summary>The ten slices. While the wheel turns they are one picture.</summary>
public sealed class LuckyWheelSlicesController : Component
{
    /// <summary>In the wheel's order.</summary>
    public LuckyWheelSliceController[] slices = [];

    public TurningPicture picture = null!;

    public void SetupGraphics(LuckyWheelSlice[] dataSlices)
    {
        foreach (var (view, slice) in slices.Zip(dataSlices))
            view.SetupGraphics(slice);
    }

    public LuckyWheelSliceController? GetControllerFromData(LuckyWheelSlice slice) => Array.Find(slices, view => slice.Equals(view.Slice));

    public void StartSlicesAnimation() => picture.IsOn = true;

    public void StopSlicesAnimation() => picture.IsOn = false;
}

/// <summary>One slice with its prizes, or with the emblem of a jackpot.</summary>
public sealed class LuckyWheelSliceController : Component
{
    /// <summary>How far from the slice's tip they stand.</summary>
    const float IconAt = 292, AmountAt = 208;

    public StepSequencePlayer sliceObtainedAnimation = null!, sliceUpgradeAnimation = null!, sliceResetAnimation = null!;
    public Image sliceImage = null!, selectedImage = null!;

    /// <summary>A light that crosses the slice.</summary>
    public ShineEffect uiTweener = null!;

    public Element slicePrizeTemplate = LuckyWheelSlicePrizeController.Build<LuckyWheelSlicePrizeController>(108, AmountAt - IconAt, 46);
    public Transform prizeContainer = null!;
    public LuckyWheelSliceJackpotController jackpotController = null!;

    readonly List<LuckyWheelSlicePrizeController> _prizeControllers = [];
    LuckyWheelSlice? _slice;

    public LuckyWheelSlice? Slice => _slice;

    public static Element Build(int index) =>
        Point().At(new Vector2(0.5f)).Turned(-36 * index).Named($"slice {index}").With<LuckyWheelSliceController>(it =>
            it.Transform.Build(
                Picture("wheel/slice-1-a").At(new Vector2(0.5f)).Named("ground").Out<Image>(image => it.sliceImage = image)
                    .With<ShineEffect>(static shine => shine.Enabled = false).Out<ShineEffect>(shine => it.uiTweener = shine),
                Point().At(new Vector2(0.5f), 0, IconAt).Do(built => it.prizeContainer = built.Transform),
                Area(
                    Icon("wheel/jackpot", 140).At(new Vector2(0.5f)),
                    Text("wheel_jackpot".GetLocalization(), 32, Theme.OnSun, FontWeight.ExtraBold)
                        .Size(150, 44).At(new Vector2(0.5f), 0, AmountAt - IconAt - 6)
                ).Size(170, 150).At(new Vector2(0.5f), 0, IconAt).Hidden()
                    .With<LuckyWheelSliceJackpotController>(static jackpot => jackpot.ballonAnchorTransform = jackpot.Transform)
                    .Out<LuckyWheelSliceJackpotController>(jackpot => it.jackpotController = jackpot)
                    .Pressable<LuckyWheelSliceJackpotController>(static jackpot => jackpot.ShowJackpotContent()),
                Picture("wheel/slice-selected").At(new Vector2(0.5f)).Named("light").Hidden().Out<Image>(image => it.selectedImage = image),
                Moves("obtained", player => it.sliceObtainedAnimation = player),
                Moves("upgraded", player => it.sliceUpgradeAnimation = player),
                Moves("reset", player => it.sliceResetAnimation = player)
            )).Do(static built => built.GetComponent<LuckyWheelSliceController>()!.ArrangeAnimations());

    public void SetupGraphics(LuckyWheelSlice slice)
    {
        _slice = slice;
        (sliceImage.Sprite, selectedImage.Sprite) =
            ServiceLocator.LuckyWheelAssetBundle.GetSliceGraphicAssets(slice, ServiceLocator.LuckyWheelDataModel.HasFreeLayer);
        var isJackpot = slice.LayerType == LuckyWheelLayerType.Jackpot;
        jackpotController.SceneObject.SetActive(isJackpot);
        prizeContainer.SceneObject.SetActive(!isJackpot);
        if (isJackpot)
            jackpotController.SetupJackpotPrize(slice.Rewards);
        else
            ShowPrizes([.. slice.Rewards.OrderByDescending(static reward => reward.amount)],
                slice.LayerType == LuckyWheelLayerType.Free ? Theme.Ink : Color.White);
    }

    public Task SlicesObtained() => Play(sliceObtainedAnimation);

    /// <summary>The new look comes in the middle of the animation.</summary>
    public Task SlicesUpgraded(LuckyWheelSlice newSlice)
    {
        _slice = newSlice;
        return Play(sliceUpgradeAnimation);
    }

    public Task SlicesReset() => Play(sliceResetAnimation);

    public void SwapSliceSprite() => SetupGraphics(_slice!);

    public void Shine()
    {
        uiTweener.Enabled = true;
        uiTweener.DOEffectFactor(0.6f).OnComplete(StopShine);
    }

    public void StopShine()
    {
        Tweens.Kill(uiTweener);
        uiTweener.Enabled = false;
    }

    static Element Moves(string name, Action<StepSequencePlayer> take) => Point().Named(name).With<StepSequencePlayer>().Out(take);

    static Task Play(StepSequencePlayer player)
    {
        player.Stop();
        player.Play();
        return player.Current!.ToTask();
    }

    void ArrangeAnimations()
    {
        sliceObtainedAnimation.OnStarted.AddListener(() =>
        {
            (selectedImage.Color, selectedImage.Transform.LocalScale) = (Color.White.WithAlpha(0), Vector3.One);
            selectedImage.SceneObject.SetActive(true);
            Shine();
        });
        for (var blink = 0; blink < 3; blink++)
            sliceObtainedAnimation.Steps.AddRange(
                new("", _ => selectedImage.TweenFade(1, 0.14)), new("", _ => selectedImage.TweenFade(0.35f, 0.14)));
        sliceObtainedAnimation.Steps.Add(new("", _ => selectedImage.TweenFade(1, 0.14)));

        // It shrinks away and comes back as the next one.
        sliceUpgradeAnimation.Steps.AddRange(
            new("", _ => Transform.TweenScale(0.86f, 0.16).SetEase(Ease.OutQuad).OnComplete(SwapSliceSprite)),
            new("", _ => Transform.TweenScale(1.04f, 0.2).SetEase(Ease.OutQuad)),
            new("", _ => Transform.TweenScale(1, 0.16).SetEase(Ease.InOutQuad)));

        sliceResetAnimation.Steps.Add(new("", _ => selectedImage.TweenFade(0, 0.25)));
        sliceResetAnimation.OnFinished.AddListener(() => selectedImage.SceneObject.SetActive(false));
    }

    void ShowPrizes(RewardAmount[] rewards, Color ink)
    {
        while (_prizeControllers.Count < rewards.Length)
            _prizeControllers.Add(slicePrizeTemplate(prizeContainer).GetComponent<LuckyWheelSlicePrizeController>()!);
        foreach (var (place, line) in _prizeControllers.Index())
        {
            line.SceneObject.SetActive(place < rewards.Length);
            if (place >= rewards.Length)
                continue;
            // Several lines share the room of one.
            line.RectTransform.AnchoredPosition = new Vector2(0, rewards.Length == 1 ? 0 : 40 - 110f * place / rewards.Length);
            line.Transform.LocalScale = new Vector3(rewards.Length == 1 ? 1 : 1.1f / rewards.Length);
            line.prizeAmount.Color = ink;
            line.SetupGraphics(rewards[place]);
        }
    }
}

/// <summary>Tells in a balloon what a jackpot holds.</summary>
public sealed class LuckyWheelSliceJackpotController : Component
{
    public Transform ballonAnchorTransform = null!;
    public PrizeContainer? jackpotPrize;

    public void SetupJackpotPrize(RewardAmount[] rewards) => jackpotPrize = new(rewards);

    public void ShowJackpotContent() =>
        BalloonManager.Show(new(ballonAnchorTransform, jackpotPrize) { ClosureType = ClosureType.Automatic, ShowDuration = 1.5f });
}

/// <summary>One prize: its picture, and how much below.</summary>
public class LuckyWheelSlicePrizeController : Component
{
    public Image prizeImage = null!;
    public TextLabel prizeAmount = null!;
    protected Prize? _currentPrize;
    Sequence? _setupSequence;

    /// <param name="textAt">How far the amount's middle lies above that of the picture.</param>
    public static Element Build<T>(float size, float textAt, float textSize) where T : LuckyWheelSlicePrizeController, new() =>
        Point().At(new Vector2(0.5f)).With<T>(it =>
            it.Transform.Build(
                Icon("icons/coin", size).At(new Vector2(0.5f), pivot: new Vector2(0.5f))
                    .Out<Image>(image => (it.prizeImage, image.PreserveAspect) = (image, true)),
                WhiteText("", textSize, shadow: Color.Clear).Size(170, textSize * 1.4f).At(new Vector2(0.5f), 0, textAt)
                    .Out<TextLabel>(label => it.prizeAmount = label)));

    public virtual void SetupGraphics(RewardAmount reward)
    {
        var prize = PrizeContainer.ToPrize(reward.id, reward.amount, reward.Properties);
        if (prize?.Id == _currentPrize?.Id && prize?.Amount == _currentPrize?.Amount)
            return;
        _currentPrize = prize;
        _setupSequence?.Kill();
        prizeImage.Sprite = prize?.Sprite;
        prizeAmount.Text = CoreEngineFormatter.FormatNumberMilliard(prize?.Amount ?? 0);
        prizeImage.Transform.LocalScale = prizeAmount.Transform.LocalScale = new Vector3(0, 0, 1);
        _setupSequence = new Sequence()
            .Append(prizeImage.Transform.TweenScale(1, 0.2).SetEase(Ease.OutBack))
            .Append(prizeAmount.Transform.TweenScale(1, 0.2).SetEase(Ease.OutBack));
        _setupSequence.SetTarget(this);
    }
}
