using BalloonSystem;
using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Events;

// The gift for the club's place, and what the player still lacks for it.
public sealed partial class HeaderFiller
{
    const double ShakeTime = 1.25, PopTime = 0.35, DescriptorTime = 2.5, DescriptorMotion = 0.2;

    public Button prizeButton = null!;
    public SceneObject prizeInfoDummy = null!, prizeBoard = null!;

    /// <summary>Beside the horse when the race is over, and on the board while it runs.</summary>
    public Image raceEndGift = null!, runningGift = null!;

    public Material greyMaterial = Material.Grey;
    public RectTransform descriptorPanel = null!;
    public TextLabel descriptorText = null!;
    public AnimationCurve descriptorOpen = AnimationCurve.Of(Ease.OutBack), descriptorClose = AnimationCurve.Of(Ease.InBack);

    bool _hasReachMinDonationPreviously;

    /// <summary>Says why the gift is still grey.</summary>
    public void OnPrizeClick()
    {
        if (data is not { } shown || State is RaceState.NoRace or RaceState.NotInClub || !SceneObject.ActiveInHierarchy)
            return;
        var text = !shown.CanRedeemForTime ? "hr_prize_time_fail".GetLocalization()
            : HasDonatedEnoughIngredients ? null
            : State == RaceState.InProgress
                ? "hr_prize_donation_restriction".GetLocalization(shown.MinDonationAmount - shown.DonatedAmount - _totalDonation)
                : "hr_prize_donation_fail".GetLocalization();
        if (text is null)
            return;
        var speaks = State == RaceState.InProgress;
        if (speaks)
            BalloonOut();
        var gift = GiftInSight;
        // Towards the horse, which is silent meanwhile, for the time stands above the gift and the prizes below it.
        BalloonManager.Show(new(gift.Transform, text, balloonWidth: 600)
        {
            TextSize = TextSize.Normal, ShowDuration = 4,
            FindSide = balloon => (balloon.Orientation, balloon.TrianglePercentagePosition, balloon.Offset) = gift == runningGift
                ? (Orientation.Left, 0.3f, new Vector2(-74, 42)) : (Orientation.Up, 0.7f, new Vector2(-143, 40)),
            ClosureType = ClosureType.FromAnyInput | ClosureType.Automatic, CloseCallback = speaks ? BalloonIn : null,
        });
    }

    /// <summary>What the place brings in full.</summary>
    public void OnPrizeClicked(int index)
    {
        index = Math.Clamp(index, 0, weeklyPrizes.Length - 1);
        if (data?.Prizes.ElementAtOrDefault(index) is not { Length: > 0 } rewards)
            return;
        descriptorText.Text =
            string.Join("   ", new PrizeContainer(rewards).Prizes.Select(static prize => $"{prize.Text} {IconOf(prize)}"));
        Tweens.Kill(descriptorPanel);
        descriptorPanel.SceneObject.SetActive(true);
        descriptorPanel.Position = weeklyPrizes[index].Transform.Position;
        descriptorPanel.AnchoredPosition -= new Vector2(100, 0);
        descriptorPanel.LocalScale = new Vector3(0.01f, 0.01f, 1);
        descriptorPanel.TweenScale(1, DescriptorMotion).SetEase(descriptorOpen);
        descriptorPanel.TweenScale(0.01f, DescriptorMotion).SetEase(descriptorClose).SetDelay(DescriptorTime)
            .OnComplete(() => descriptorPanel.SceneObject.SetActive(false));
    }

    Image GiftInSight => raceEndGift.SceneObject.ActiveInHierarchy ? raceEndGift : runningGift;

    static string IconOf(Prize prize) => $"<sprite name=\"{(prize.RedeemableType == RedeemableType.Tokens ? "tokens" : "coins")}\">";

    void ShowPrizes()
    {
        prizeBoard.SetActive(data!.Prizes.Length > 0);
        for (var place = 0; place < weeklyPrizes.Length; place++)
        {
            weeklyPrizes[place].Fill(OnPrizeClicked, place);
            var first = new PrizeContainer(data!.Prizes.ElementAtOrDefault(place)).Prizes.FirstOrDefault();
            weeklyPrizes[place].SceneObject.SetActive(first is not null);
            weeklyPrizeTexts[place].Text = first is null ? "" : $"{IconOf(first)} {first.Text}";
        }
    }

    /// <summary>The gift gets its colour when the player has given enough, and is seen to get it.</summary>
    void UpdateMinPrizeInfo(bool isReached, bool animated)
    {
        var isNew = isReached && !_hasReachMinDonationPreviously;
        _hasReachMinDonationPreviously = isReached;
        if (!isNew || !animated || data is not { CanRedeemForTime: true })
        {
            ColorGift(isReached);
            return;
        }

        var gift = GiftInSight.Transform;
        Tweens.Kill(gift);
        gift.TweenShakeRotation(new Vector3(0, 0, 30), ShakeTime, 15);
        gift.TweenScale(0, ShakeTime).SetEase(Ease.InCubic).OnComplete(() =>
        {
            ColorGift(isReached: true);
            gift.LocalRotation = 0;
            gift.TweenScale(1, PopTime).SetEase(Ease.OutBack);
            FXController.Instance?.PlaySoundSparingly(SoundId.unlockSound, 2);
        });
    }

    void ColorGift(bool isReached)
    {
        var isEarned = isReached && data is { CanRedeemForTime: true };
        raceEndGift.Material = runningGift.Material = isEarned ? null : greyMaterial;
        prizeButton.Interactable = !isEarned;
        prizeInfoDummy.SetActive(!isEarned);
    }
}
