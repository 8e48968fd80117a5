using System.Collections;
using BalloonSystem;
using Harbinet.Events.Adventure;
using Harbinet.NewHome;
using Harbinet.Tournament;
using static Harbinet.FoundationEngine.CoreEngineFormatter;

namespace Zivazo;

/// <summary>Shows what the player waits for, and at last with whom it will be played.</summary>
public sealed class WaitingRoomUI : Component
{
    const double DotTime = 0.8;
    const double FoundTime = 1.3;
    const double safeAnimDuration = 1, safeAnimDelay = 0.5;

    static readonly string[] Dots = ["", ".", "..", "..."];

    /// <summary>Who keeps the player company, where it isn't the cat.</summary>
    static readonly Dictionary<MatchType, string> Mascots = new()
    {
        [MatchType.CLUB_WAR] = "war/fox-spyglass",
        [MatchType.SUPERV2] = "icons/super-table",
        [MatchType.ADVENTURE] = "icons/flag",
        [MatchType.DUEL] = "icons/duel-shield",
    };

    public readonly List<Transform> multiplierTagSocket = [];
    public PlaceBackdrop backdrop = null!;
    public SceneObject title = null!, band = null!, looking = null!, gameFoundText = null!, safeContainer = null!,
        coinsFeverParticles = null!;
    public Transform placeSocket = null!, tableHeaderSocket = null!, mascotteSocket = null!, playersSocket = null!,
        safeBalloonTransform = null!;
    public TextLabel gameModeText = null!, jackpotText = null!, jackpotLabel = null!, betText = null!, betLabel = null!,
        safeCoinsText = null!, worthyOpponentText = null!;
    public BarFillerV2 safeSlider = null!;
    public WaitingRoomSafeAnimation safeAnimation = null!;

    WaitingRoomSceneContext context = null!;

    /// <summary>The tournament of which this match is a round.</summary>
    TournamentManager? Tournament =>
        context.matchType == MatchType.TOURNAMENT
            ? ServiceLocator.MultiTournamentManager.GetTournamentById(context.tournamentId ?? "")
            : null;

    /// <summary>The match is found; there is no way back.</summary>
    public bool StartMatchCalled { get; set; }

    public void PrepareWaitingRoomUI(WaitingRoomSceneContext context)
    {
        this.context = context;
        ExceptionHandler.Guard(Decorate);
        gameModeText.Text = context.GameTable.GameMode.ToString();
        StartRoutine(MoveDots());
        ShowSafe();
        SetPrizeAndCost(context.GameTable, context.coinsMultiplier, context.matchType);
    }

    public void OnMatchmakingComplete(WaitableResult result)
    {
        StartMatchCalled = true;
        safeAnimation.OnMatchFound(context.GameTable);
        result.AddRoutine(StartRoutine(ShowMatchFound(result.JoinResult.MatchOrder)));
    }

    public void ShowSafeProgress()
    {
        var safe = ServiceLocator.SafeDataModel;
        BalloonManager.Show(new(safeBalloonTransform,
            $"{FormatNumber(safe.AccumulatedCoins)} <sprite name=\"coins\"><br>{FormatNumber(safe.AccumulatedTokens)} <sprite name=\"tokens\">")
        {
            ClosureType = ClosureType.FromAnyInput | ClosureType.Automatic,
        });
    }

    public void SetPrizeAndCost(GameTable table, float coinsMultiplier, MatchType matchType)
    {
        jackpotText.Text = Tournament?.Title ?? FormatJackpot(table, coinsMultiplier, matchType);
        betText.Text = FormatBet(table, context.hasSkippedVideo);
        // A coupon is no stake: it opens the door and is gone.
        if (table.SeasonalCouponCost > 0)
            betLabel.Text = "bet".GetLocalization();
        if (matchType is MatchType.TOURNAMENT or MatchType.CLUB_WAR or MatchType.ADVENTURE)
            jackpotLabel.Text = "waiting_room_event".GetLocalization();
        coinsFeverParticles.SetActive(CoinsFeverIncrease(table, matchType) > 0);
        if (coinsFeverParticles.ActiveSelf)
            coinsFeverParticles.GetComponentInChildren<Confetti>()!.Burst(16, reach: 400);
        if (context.SelectedMultiplier.IsRaised)
            multiplierTagSocket.ForEach(socket => MultiplierTagController.Put(socket, context.SelectedMultiplier, enters: false));
    }

    public static string FormatJackpot(GameTable table, float coinsMultiplier, MatchType matchType)
    {
        var increase = CoinsFeverIncrease(table, matchType);
        var text = matchType switch
        {
            MatchType.NORMAL or MatchType.SUPERV2 or MatchType.COUPON_FACTORY or MatchType.ADV or MatchType.DUEL =>
                table.GetJackpotText(coinsMultiplier, increase > 0, increase),
            MatchType.TUTORIAL => "Tutorial",
            MatchType.CLUB_WAR =>
                (ServiceLocator.TowerClubWarDataGetter.IsShadowWarEnabled ? "fun_section_shadow_war_title" : "fun_section_war_title")
                    .GetLocalization(),
            MatchType.ADVENTURE => "adventure_event_title".GetLocalization(),
            _ => "",
        };
        return table is GameTimeTable { TimeTableAssetBundle.explicitJackpotWord: true }
            ? $"<color=#FFD800>{"tableWin".GetLocalization()}:</color>{text}"
            : text;
    }

    /// <summary>Every cost of the table with its icon, as rich text.</summary>
    public static string FormatBet(GameTable table, bool hasSkippedVideo = false, long factor = 1)
    {
        var monthlyCoins = Array.Find(table.AllCosts, cost => cost.id == "currency.monthlyCoins")?.amount ?? 0;
        (long Amount, string Icon)[] costs =
        [
            (table.CoinCost * factor, "coins"), (table.TokenCost * factor, "tokens"), (table.SeasonalCouponCost * factor, "SeasonalCoupon"),
            (monthlyCoins * factor, "monthlyCoins"), (table.VideoCost, hasSkippedVideo ? "expressTicket" : "video"),
        ];
        var text = string.Join("  ", costs.Where(cost => cost.Amount > 0)
            .Select(cost => $"<nobr>{FormatNumber(cost.Amount)} <size=120%><sprite name=\"{cost.Icon}\"></size></nobr>"));
        return text == "" ? "free".GetLocalization() : text;
    }

    static long CoinsFeverIncrease(GameTable table, MatchType matchType) =>
        matchType is MatchType.NORMAL or MatchType.SUPERV2 or MatchType.COUPON_FACTORY or MatchType.ADV
            ? ServiceLocator.CoinsFeverDataModel.CalculateCoinsFeverIncrease(table)
            : 0;

    void Decorate()
    {
        var (table, look) = (context.GameTable, context.GameTable.Look());
        backdrop.Show(look.Picture);
        placeSocket.Build(FramedPicture(look.Picture));
        var title = band.GetComponentInChildren<TextLabel>()!;
        title.Text = look.Title;
        var isExpert = table.HasTypeFeature(TableTypeFeature.Expert);
        if (isExpert)
            title.Shadow = new TextShadow(Theme.Night);
        var skin = (table as GameTimeTable)?.TimeTableAssetBundle;
        band.GetComponent<Image>()!.Sprite = skin?.waitingRoomRibbonSprite ?? Sprites.Get(isExpert ? "ui/band-dark" : "ui/band-coral");
        tableHeaderSocket.Build(skin?.waitingRoomRibbon?.Build ?? TableHeader.Of(table));
        if (context.matchType == MatchType.ADVENTURE && ServiceLocator.AdventureBundleConfig is not null)
        {
            mascotteSocket.Build(Point().At(new Vector2(0.5f, 0), 0, 60).With<AdventureInstantiateCharacter>(static fox =>
                (fox.targetTransform, fox.scale, fox.flip) = (fox.Transform, 1.4f, true)));
            return;
        }

        if (context.matchType == MatchType.COUPON_FACTORY && CouponFactory.Current is { } factory)
        {
            ShowFactoryItems(factory);
            // The printer is drawn without legs.
            mascotteSocket.Build(
                Stage("teal", Point().Scaled(0.7f).At(new Vector2(0.5f, 0)).Do(socket => factory.foxTemplate?.Build(socket.Transform)))
                    .Size(420, 460).At(new Vector2(0.5f, 0), 0, 250));
            return;
        }

        if (Tournament is { Config: var cup })
        {
            mascotteSocket.Build(
                CupStand.Build(330).At(new Vector2(0.5f, 0), 0, 110).Out<CupStand>(stand => stand.Show(cup.TrophyId, cup.Stars)));
            return;
        }

        var mascot = Mascots.GetValueOrDefault(context.matchType);
        mascotteSocket.Build(
            (mascot is null ? Icon("hosts/mascot-shuffling", 520) : Icon(mascot, 380)).At(new Vector2(0.5f), pivot: new Vector2(0.5f)));
    }

    /// <summary>In place of an amount: what a victory brings.</summary>
    void ShowFactoryItems(CouponFactory factory)
    {
        jackpotText.SceneObject.SetActive(false);
        jackpotText.Transform.Parent!.Build(
            Row(12, [.. factory.ingredients.Select(static picture => Icon(picture.Name, 64))]).Fill(12, 10, 12, 44).Named("factory items"));
    }

    IEnumerator MoveDots()
    {
        var pause = new WaitForSeconds(DotTime);
        for (var i = 0; !StartMatchCalled; i++)
        {
            worthyOpponentText.Text = Dots[i % Dots.Length];
            yield return pause;
        }
    }

    void ShowSafe()
    {
        var safe = ServiceLocator.SafeDataModel;
        if (!safe.GetStartMatchSafeContribution(context.GameTable)
            .Any(share => share is { amount: > 0, id: "currency.coins" or "currency.tokens" }))
            return;
        safeContainer.SetActive(true);
        safeCoinsText.TweenNumber(0, safe.AccumulatedCoins, safeAnimDuration, coins =>
        {
            safeSlider.UpdateGraphic(coins, safe.MaxCoins);
            return $"{FormatNumber(coins)} <sprite name=\"coins\">";
        }).SetDelay(safeAnimDelay);
    }

    IEnumerator ShowMatchFound(IReadOnlyList<PlayerInfo> matchOrder)
    {
        looking.SetActive(false);
        title.SetActive(false);
        gameFoundText.SetActive(true);
        playersSocket.Build(FoundPlayers.Build(matchOrder));
        gameFoundText.Transform.LocalScale = new Vector3(0.6f, 0.6f, 1);
        gameFoundText.Transform.TweenScale(Vector3.One, 0.35).SetEase(Ease.OutBack);
        gameFoundText.GetComponentInChildren<Confetti>()!.Burst(30, reach: 900);
        MusicController.Instance.FadeDefaultMusic();
        FXController.Instance?.PlaySound(SoundId.gameFound, 0.3f);
        UserInfoBarComponent.SetVisibility(UserInfoBarComponent.InfoBarVisibility.OnlyCurrency);
        yield return new WaitForSeconds(FoundTime);
    }
}
