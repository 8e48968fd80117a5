using Harbinet.App;
using Harbinet.Protocol;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Match;

public sealed class OutageTests
{
    [Fact]
    public void ATurnOnTheDeviceThatOutlastsAnOutageIsPlayedOnce()
    {
        using var rig = new GameRig();
        rig.ChooseTable("TIMED_BOT_ZIVAZO");
        rig.WaitForCards();
        var match = SceneManager.FindComponent<MatchSceneController>()!.MatchConfig;
        rig.PlayUntil(() => match.movesCounter >= 12 && SceneManager.FindComponent<ZivazoV2.TableView>()!.Hand.IsAsking);

        rig.Server.Stop();
        rig.Run(0.5);
        var (turn, end) = (match.movesCounter, Engine.Time.Now + 45);
        rig.PlayUntil(() => Engine.Time.Now > end);
        rig.Server.Start();
        rig.PlayUntil(() => match.movesCounter > turn + 4);

        Assert.DoesNotContain(rig.Errors, error => error.Contains("Invalid GameAction"));
    }

    [Fact]
    public void AMatchWhoseStakeWasTakenInAnOutageBegins()
    {
        using var rig = new GameRig(new() { Coins = 1000 });
        var isTaken = false;
        rig.Line.Copies = message => isTaken || (isTaken = message is { Kind: EnvelopeKind.Answer, Name: "Match_Start" }) ? 0 : 1;
        rig.ChooseTable("ZIVAZO_1");
        rig.RunUntil(() => isTaken);

        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Run(15);
        (rig.Line.IsDown, rig.Line.Copies) = (false, null);
        rig.WaitForCards();

        Assert.Equal(900, rig.OnServer(static player => player.Wallet.Balance("coins")));
    }

    [Fact]
    public void AMatchThatBeginsAtTheEndOfAnOutageIsNotCutOff()
    {
        using var rig = new GameRig();
        var isAsked = false;
        rig.Line.Copies = message => isAsked || (isAsked = message.Name == "Match_Start") ? 0 : 1;
        rig.ChooseTable("ZIVAZO_1");
        rig.RunUntil(() => isAsked);

        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.RunUntil(static () => ConnectionLostComponent.IsShown);
        rig.Run(17);
        // The match is answered before the pages by which the game knows that its line is back.
        rig.Line.Holds = static call => CheckAddress.All.Any(page => page.Url == call.Path);
        (rig.Line.IsDown, rig.Line.Copies) = (false, null);
        rig.WaitForCards();
        rig.Run(5);

        Assert.Equal(("MatchScene", false), (rig.Scene, ConnectionLostComponent.IsShown));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AStakeComesBackWhenNobodyHeardThatItsMatchHadBegun(bool isKilled)
    {
        using var rig = new GameRig(new() { Coins = 1000 });
        rig.Line.Copies = static message => message is { Kind: EnvelopeKind.Answer, Name: "Match_Start" } ? 0 : 1;
        rig.ChooseTable("ZIVAZO_1");
        rig.RunUntil(() => Coins() == 900);
        if (isKilled)
        {
            rig.Kill();
            rig.Launch();
        }

        rig.RunUntil(() => Coins() == 1000, frame: 0.1);

        long Coins() => rig.OnServer(static player => player.Wallet.Balance("coins"));
    }

    [Fact]
    public void APieceOfATicketThatTheServerHasYetToPayIsNotCalledATicket()
    {
        using var rig = new GameRig(new() { Player = static player => player.Data.Set("tableUnlockPoints", 200) });
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        MatchRoad.LeadBy(290);
        rig.Line.Copies = static message => message.Name == "Match_End" ? 0 : 1;
        rig.PlayToTheEnd();
        Assert.Contains(rig.Find("progress-bars").GetComponentsInChildren<Engine.TextLabel>(), static label => label.Text == "1 / 10");
    }
}
