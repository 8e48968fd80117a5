using Harbinet.Ads;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Tests.Store;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Ads;

public sealed class RewardedVideoTests
{
    const string VideoTable = "VIDEO_ZIVAZO";

    [Fact]
    public void AVideoTableIsLeftByClosingEarlyAndEnteredByWatching()
    {
        using var rig = new GameRig(WithoutOffers);
        rig.ChooseTable(VideoTable);
        rig.WaitForClip();
        rig.Back();
        rig.Run(15);
        Assert.True(rig.Shows("clip leave"));
        rig.Click("clip leave");
        rig.Run(2);
        Assert.StartsWith("ChooseTable", rig.Scene);

        rig.Click(VideoTable);
        rig.WaitForClip();
        rig.WaitForCards();
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ATicketStandsInForTheClip()
    {
        using var rig = new GameRig(WithoutOffers with { Player = player => player.Wallet.Add(SkipTicketCall.Currency, 2, "test") });
        rig.ChooseTable(VideoTable);
        rig.RunUntil(() => rig.Scene == "WaitingRoomPanel", within: 3);
        rig.WaitForCards();
        Assert.Equal(1, rig.OnServer(player => player.Wallet.Balance(SkipTicketCall.Currency)));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AVideoWatchedToItsEndPaysThoughItsAnswerIsLostWithTheSocket()
    {
        using var rig = new GameRig();
        var (video, outcomes) = NewButton();
        rig.Line.Copies = message => message is { Kind: EnvelopeKind.Answer, Name: VideoCall.Finish } ? 0 : 1;
        video.OnVideoButtonPressed();
        rig.WaitForClip();
        rig.Run(13);
        Assert.Empty(outcomes);

        rig.Line.Copies = null;
        rig.Line.Cut();
        rig.RunUntil(() => outcomes.Count > 0);
        rig.Run(1);
        Assert.Equal(["rewarded"], outcomes);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AMinimisedWindowStopsTheClip(bool hasBegun)
    {
        using var rig = new GameRig();
        var (video, outcomes) = NewButton();
        video.OnVideoButtonPressed();
        if (hasBegun)
            rig.WaitForClip();
        rig.Minimise();
        rig.Run(30);
        rig.Minimise(false);
        rig.Run(5);
        Assert.Empty(outcomes);
        rig.RunUntil(() => outcomes.Count > 0, within: 7);
    }

    [Theory]
    [InlineData(DoublePrizeSceneController.SceneName, "refuse", "accept")]
    [InlineData("FoodPalaceEnhanceRecipeRedeemPopup", "no thanks", "bigger prize")]
    public void NoVideoBeginsOnAScreenThatWasClosedAMomentAgo(string popup, string refuse, string accept)
    {
        using var rig = new GameRig();
        ServiceLocator.NavigationSystem.EnqueueNavigation(popup);
        rig.RunUntil(() => rig.Scene == popup, frame: 1 / 60.0);
        rig.Run(0.25);
        rig.Click(refuse);
        Assert.False(ServiceLocator.NavigationSystem.IsUserNavigationOpen);
        rig.Click(accept);
        rig.Run(3);
        Assert.Equal("HomePanel", rig.Scene);
        Assert.Null(SceneManager.FindComponent<ClipPlayer>());
    }

    /// <summary>As in the restaurant, when a dish gets ready meanwhile.</summary>
    [Fact]
    public void AButtonThatWasHiddenWhenTheWindowCameBackStillEndsItsVideo()
    {
        using var rig = new GameRig();
        var (video, outcomes) = NewButton();
        rig.Minimise();
        video.SceneObject.SetActive(false);
        rig.Minimise(false);
        video.SceneObject.SetActive(true);
        video.OnVideoButtonPressed();
        rig.RunUntil(() => outcomes.Count > 0, within: 15);
    }

    [Fact]
    public void AnAttemptThatWasClosedOrCappedIsOverAndTheNextVideoPaysOnlyItsOwnButton()
    {
        using var rig = new GameRig(new()
        {
            Server = server => server.Catalogue.Edit("videos", videos => videos["dailyCaps"]!["ReduceChestTime"] = 0),
        });
        var (closed, closedOutcomes) = NewButton();
        var (capped, cappedOutcomes) = NewButton(VideoType.Chest);
        var (watched, watchedOutcomes) = NewButton();

        closed.OnVideoButtonPressed();
        rig.WaitForClip();
        rig.Click("clip close");
        rig.Tap("clip leave");
        rig.Run(1);
        using var toasts = new Shopping.Toasts();
        capped.OnVideoError.AddListener(static () => ToastManager.ShowLocalized("RequestError", ToastType.Info));
        capped.OnVideoButtonPressed();
        rig.Run(2);
        // Only the first message is seen.
        Assert.Equal("video_capped".GetLocalization($"{rig.Server.Now.Date.AddDays(1).ToLocalTime():HH:mm}"), toasts.Shown[0]);
        watched.OnVideoButtonPressed();
        rig.Run(13);

        Assert.Equal(["", "error", "rewarded"],
            new[] { closedOutcomes, cappedOutcomes, watchedOutcomes }.Select(outcomes => string.Concat(outcomes)));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheOfferOfTicketsGivesWayToTheVideoWhenItIsClosed()
    {
        using var rig = new GameRig(
            new() { Server = server => server.Catalogue.Edit("videos", videos => videos["videosBeforeTicketOffer"] = 0) });
        var (video, outcomes) = NewButton();
        video.OnVideoButtonPressed();
        rig.Run(2);
        Assert.True(rig.Shows("ExpressTicketOfferPopup"));
        rig.Back();
        rig.RunUntil(() => outcomes.Count > 0, within: 15);
        Assert.Equal("HomePanel", rig.Scene);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WhatTheServerAsksAfterAMatchRunsInOrderAndAnUnknownOfferIsSkipped()
    {
        using var rig = new GameRig(new()
        {
            Server = server => server.Catalogue.Edit("configuration/ads", ads => ads["monetization.default"]!["enabled"] = true),
        });
        rig.OnServer(player => player.Push(NotificationCodeId.AfterMatchRunner, new AfterMatchActionsNotification(
            [new("gone", "offer"), new("", "dance"), new("", "1"), new("tableVideoOffer", "OFFER")])));
        rig.Run(1);
        rig.Open("ChooseTablePanel");
        rig.WaitForClip();
        Assert.NotEqual("HomeOfferPopup", rig.Scene);
        rig.WaitFor("HomeOfferPopup", within: 8);
        rig.Back();
        rig.RunUntil(() => !ServiceLocator.AfterMatchRunner.IsRunning, within: 3);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ABannerThatIsSwitchedOnPushesTheScreensUpAndGoesWhereItIsNotWanted()
    {
        using var rig = new GameRig(new()
        {
            Server = server => server.Catalogue.Edit("configuration/ads", ads => ads["videoRewards.default"]!["canShowLobbyBanner"] = true),
        });
        rig.RunUntil(() => Screen.CoveredAtBottom > 0, within: 3);
        rig.Open("TutorialChooser");
        Assert.Equal(0, Screen.CoveredAtBottom);
        rig.Open("HomePanel");
        rig.RunUntil(() => Screen.CoveredAtBottom > 0, within: 3);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheMatchsBannerNeedsNoBannerAtHome()
    {
        using var rig = new GameRig(new()
        {
            Server = server =>
            {
                server.Catalogue.Edit("configuration/ads", ads => ads["videoRewards.default"]!["canShowMatchBanner"] = true);
                server.Catalogue.Edit("tables", tables =>
                    tables["tables"]!.AsArray().Single(table => $"{table!["shortCode"]}" == "ZIVAZO_1")!["tags"]!.AsArray().Clear());
            },
        });
        rig.Run(1);
        Assert.Equal(0, Screen.CoveredAtBottom);
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        Assert.True(Screen.CoveredAtBottom > 0);
        rig.Open("HomePanel");
        Assert.Equal(0, Screen.CoveredAtBottom);
    }

    [Theory]
    [InlineData("a bid", null)]
    [InlineData(null, "no fill")]
    public void ALoadAsksForABidFirstAndGoesOnWithoutOne(string? bid, string? error)
    {
        using var rig = new GameRig();
        var network = new Bidder(bid, error);
        var provider = new AdMediationServiceProvider
        {
            headerBiddingAppId = "app", headerBiddingNetwork = network, headerBiddingSlotIds = new("still", "moving", "rewarded"),
        };
        var load = provider.Get().LoadAd(AdMediationAdUnit.Interstitial);
        rig.RunUntil(() => load.IsCompleted);
        Assert.Equal((true, "moving", true), (load.Result, network.Slot, network.IsDisposed));
    }

    static RigOptions WithoutOffers =>
        new() { Server = server => server.Catalogue.Edit("switches", switches => switches["offers"] = false) };

    static (VideoRewardButton Button, List<string> Outcomes) NewButton(VideoType type = VideoType.Bankrupt)
    {
        var outcomes = new List<string>();
        var button = new SceneObject("video").AddComponent<VideoRewardButton>(video => video.videoType = type);
        button.OnVideoCompleted.AddListener(() => outcomes.Add("rewarded"));
        button.OnVideoError.AddListener(() => outcomes.Add("error"));
        return (button, outcomes);
    }

    sealed class Bidder(string? bid, string? error) : IHeaderBiddingNetwork, IDisposable
    {
        public string NetworkKey => "bidder";
        public string? Slot { get; private set; }
        public bool IsDisposed { get; private set; }

        public void Initialize(string appId) { }

        public IDisposable Request(string slotId, (int Width, int Height)? videoSize, Action<string?, string?> answered)
        {
            Slot = slotId;
            answered(bid, error);
            return this;
        }

        public void Dispose() => IsDisposed = true;
    }
}
