using Harbinet.Competition;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Events;
using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Server.Tables;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Home;

/// <summary>A player for whom everything is open comes back day after day, and after two weeks.</summary>
public sealed class ReturningPlayerTests
{
    const int MostPopupsAtOnce = 2;

    [Fact]
    public void WhatNobodyHasAskedForComesOnceInThreeReturns()
    {
        using var rig = new GameRig();
        rig.Run(2);
        var checks = SceneManager.FindComponent<HomePanelController>()!.onEnteringHomePanelAuthority;
        var (urgent, unasked) = (Check(canWait: false), Check(canWait: true));
        for (var visit = 0; visit < 7; visit++)
        {
            // The fifth return has something to say that can't wait, and that counts, too.
            urgent.IsDue = visit == 4;
            rig.Open("StoreV3Panel");
            rig.Back();
            rig.WaitFor(HomeRig.Hub);
            rig.Run(1);
        }

        Assert.Equal((1, 2), (urgent.Shown, unasked.Shown));

        Due Check(bool canWait) =>
            new SceneObject("check", checks.Transform).AddComponent<Due>(it => (it.MayWait, it.IsDue) = (canWait, true));
    }

    [Fact]
    public void ThePopupsOfAFullCalendarComeAFewAtATimeAndNoneIsLost()
    {
        // The fever's Saturday, with the month's end to come.
        using var rig = new GameRig(new()
        {
            Size = (540, 960), MeetsNotices = true, MeetsEvents = true, MeetsOffers = true, Coins = 20_000,
            Now = new DateTime(2027, 3, 27, 12, 30, 0, DateTimeKind.Utc),
            Player = static player =>
            {
                player.Data.Set(UnlockPoints.Key, 3000);
                player.Data.Set(PlayerKeys.League, 2);
                HomeRig.OpenTableChests(player, upTo: 20);
            },
        });
        HashSet<string> all = [];
        ClosePopups("the first start");
        foreach (var days in (int[])[1, 3, 1, 15, 1])
        {
            rig.Relaunch(() => rig.Server.Advance(TimeSpan.FromDays(days)));
            ClosePopups("the start");
            for (var visit = 0; visit < 8; visit++)
            {
                rig.Open("StoreV3Panel");
                rig.Back();
                ClosePopups($"visit {visit}");
            }

            PlayAMatch();
        }

        Assert.Empty(new[]
        {
            "ActionDeniedCurrencyPopup", "NewsPopup", "WelcomeGiftPopup", "HomeOfferPopup", SpecialEventPopupController.SceneName,
            "CoinsFeverStartInfoPopup", "ShortEventsPopup", ChampionshipConcludedPopupSceneController.SceneName,
        }.Except(all));
        Assert.Empty(rig.Errors);

        // Some popups lead on by a button alone.
        void ClosePopups(string occasion)
        {
            var seen = 0;
            for (rig.Run(3); rig.Scene != HomeRig.Hub; rig.Run(3))
            {
                var scene = rig.Scene;
                all.Add(scene);
                seen = SceneManager.ActiveScene.IsPopup() ? seen + 1 : 0;
                Assert.True(seen <= MostPopupsAtOnce, $"{scene} came at {occasion}, on {rig.Server.Now:d MMMM}.");
                rig.Back();
                rig.Run(1);
                rig.RunUntil(() => rig.Scene != scene, eachFrame: () =>
                {
                    if (SceneManager.ActiveScene.Roots.SelectMany(static root => root.GetComponentsInChildren<Button>())
                        .LastOrDefault(it =>
                            it.SceneObject.ActiveInHierarchy && it.IsInteractable && rig.CanClick(it.SceneObject)) is { } way)
                        rig.Click(way.SceneObject);
                });
            }
        }

        void PlayAMatch()
        {
            rig.Tap("play");
            rig.Run(1);
            // Three clicks to a seat, and a fourth where a doubled win is on offer.
            if (rig.Scene == DoublePrizeSceneController.SceneName)
                rig.Back();
            rig.Click(rig.Centred());
            rig.WaitFor("ChooseMultiplierPopup");
            rig.Tap("stake-Low");
            rig.WaitForCards();
            rig.PlayToTheEnd();
            rig.RunUntil(() => rig.Scene == HomeRig.Chooser, eachFrame: () =>
            {
                foreach (var button in (string[])["continue", "lobby"])
                    if (rig.Shows(button) && rig.CanClick(rig.Find(button)))
                        rig.Click(button);
            });
            rig.Run(1);
            rig.Back();
            ClosePopups("the way home");
        }
    }

    [Fact]
    public void TheSafeShowsItsLastWeekOnAHomeThatStaysOpen()
    {
        using var rig = new GameRig(new() { Player = static player => player.Data.Set(UnlockPoints.Key, 60) });
        rig.Skip(ServiceLocator.SafeDataModel.ResetSafeDate.AddDays(-7).AddSeconds(-5) - rig.Server.Now);
        rig.Run(1);
        Assert.False(HasTimer());
        rig.Run(10, 0.1);
        Assert.True(HasTimer());

        bool HasTimer() => rig.Find("safe").GetComponent<HomeSafeButtonController>()!.timerContainer.ActiveInHierarchy;
    }

    sealed class Due : Authority, IEntryPointHandler<EnterPanel>
    {
        public bool MayWait, IsDue;
        public int Shown;

        public override float Priority => 1;

        public override bool CanWait => MayWait;

        public AuthorityDirective Execute(EnterPanel entryPoint)
        {
            if (!IsDue)
                return AuthorityDirective.Continue;
            Shown++;
            return AuthorityDirective.Break;
        }
    }
}
