using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2.Gallery;

/// <summary>The card table with one of its panels open.</summary>
abstract class PanelGallery : ScreenScene
{
    protected override Element Content() =>
        TableView.Build(table => table.SceneObject.AddComponent<Marshall>()).With<Example>(it => it.Gallery = this);

    protected abstract void Open(Marshall marshall);

    protected static TablePoints Points(long collected) => new() { collected = collected, needed = 40, forVictory = 3, otherwise = 1 };

    /// <summary>Whether everybody still holds cards.</summary>
    protected virtual bool IsPlaying => false;

    sealed class Example : Component
    {
        public PanelGallery Gallery { get; set; } = null!;

        protected override void OnStart()
        {
            var table = GetComponent<TableView>()!;
            TableGallery.Seat(table);
            table.Cards.ResetCards(Gallery.IsPlaying);
            table.Score.Start(501, 330, 318);
            table.ShowContract(new("Tomas", false, "suits/hearts", "90"));
            if (Gallery.IsPlaying)
                TableGallery.Deal(table, 4, 5, 6, 7, 8, 9, 10, 24);
            Gallery.Open(GetComponent<Marshall>()!);
        }
    }
}

[Scene("Gallery.DealWon")]
sealed class DealWonGallery : PanelGallery
{
    protected override void Open(Marshall marshall) => marshall.GetComponent<EndOfDealPanel>()!.Show(
        new(127, 55, true, true, false, false, new(97, 0, 20, 0, 10, 457, 0), new(55, 0, 0, 0, 0, 373, 0))
        {
            Played = new(new("Milo", true, "suits/diamonds", ShownContract.NameOf(SuitType.Diamonds)), null, ContractVerdict.Made,
                new([97, 55], [0, 0], [20, 0], [10, 0], [0, 0], [0, 0]), OurTeam: 0),
        },
        static () => { });
}

/// <summary>The bid is reached, but only with declarations.</summary>
[Scene("Gallery.DealLost")]
sealed class DealLostGallery : PanelGallery
{
    protected override void Open(Marshall marshall) => marshall.GetComponent<EndOfDealPanel>()!.Show(
        new(20, 342, true, false, false, false, new(0, 0, 20, 0, 0, 350, 0), new(152, 20, 0, 160, 10, 660, 0))
        {
            Played = new(new("Nour", true, "suits/spades", "80", 2), TargetScoreZivazoCoinche.A80, ContractVerdict.TooFewInCards,
                new([60, 92], [20, 0], [20, 0], [0, 10], [0, 0], [0, 160]), OurTeam: 0),
        },
        static () => { });
}

[Scene("Gallery.MatchWon")]
sealed class MatchWonGallery : PanelGallery
{
    protected override void Open(Marshall marshall)
    {
        var args = new EndMatchPanelArgs
        {
            win = true,
            team0score = 512,
            team1score = 388,
            wonCoins = 950,
            wonTokens = 2,
            canAffordRematch = true,
            tablePoints = Points(24)
        };
        args.SetMatchPrize(new() { ChampionshipPoints = 40, ClubChestPoints = 3 });
        marshall.EndMatch(args);
    }
}

/// <summary>Lost against people with the longest names that there are.</summary>
[Scene("Gallery.MatchLost")]
sealed class MatchLostGallery : PanelGallery
{
    protected override void Open(Marshall marshall)
    {
        marshall.Table.Seat(PlayerID.Left).PlayerName = "WOLFGANGMOZARTSBURGH.";
        marshall.Table.Seat(PlayerID.Top).PlayerName = "MARIE-CHRISTINE D.";
        marshall.Table.Seat(PlayerID.Right).PlayerName = "MAXIMILIENNE W.";
        marshall.EndMatch(new EndMatchPanelArgs { team0score = 388, team1score = 512, canAffordRematch = true, tablePoints = Points(39) });
    }
}

[Scene("Gallery.Declare")]
sealed class DeclareGallery : PanelGallery
{
    protected override bool IsPlaying => true;

    protected override void Open(Marshall marshall)
    {
        marshall.Table.Cards.Play(PlayerID.Left, 27);
        marshall.Table.Cards.Play(PlayerID.Top, 31);
        marshall.Table.Cards.Play(PlayerID.Right, 25);
        marshall.ShowDeclarationProposal(PlayerID.Bottom, [new([4, 5, 6, 7]), new([8, 9, 10])], static _ => { });
    }
}

[Scene("Gallery.Declared")]
sealed class DeclaredGallery : PanelGallery
{
    protected override bool IsPlaying => true;

    protected override void Open(Marshall marshall)
    {
        var panel = marshall.GetComponent<DeclarationPanel>()!;
        panel.ScoreOf = static declaration => Math.Min(100, declaration.Score);
        int[][] cards = [[4, 5, 6, 7], [19, 20, 21, 22, 23], [3, 11, 19, 27], [24, 25, 26]];
        foreach (var player in Enum.GetValues<PlayerID>().Take(4))
            panel.StartRoutine(panel.Show(player, new([.. cards[(int)player]])));
    }
}

[Scene("Gallery.Chat")]
sealed class ChatGallery : PanelGallery
{
    protected override bool IsPlaying => true;

    protected override void Open(Marshall marshall)
    {
        // Opened alone, it has had no configuration from a server.
        if (ServiceLocator.MainConfig.emoji is null or [])
            ServiceLocator.MainConfig.emoji = [.. Enumerable.Range(200, 8)
                .Select(static number => new Serialization_EmojiConfig { _id = number, pack = "sun", free = true })];
        foreach (var player in Enum.GetValues<PlayerID>().Take(4))
            marshall.ReceiveChat(player, 201 + (int)player);
        marshall.GetComponent<ChatPanelManager>()!.Open();
    }
}

[Scene("Gallery.Pause")]
sealed class PauseGallery : PanelGallery
{
    protected override bool IsPlaying => true;

    protected override void Open(Marshall marshall)
    {
        AutoPlayDataModel.Shared.Initialize(3);
        marshall.GetComponent<AutoPlayControl>()!.BeginMatch(AutoPlayDataModel.Shared);
        marshall.GetComponent<PausePanel>()!.Open();
    }
}

[Scene("Gallery.Rules")]
sealed class RulesGallery : PanelGallery
{
    protected override void Open(Marshall marshall) => RulesPopup.Open(marshall.Table.Popups, GameMode.Coinche, 1000);
}

[Scene("Gallery.Profile")]
sealed class ProfileGallery : PanelGallery
{
    protected override void Open(Marshall marshall) => marshall.ShowOtherProfile(
        null, "Ines Lacroix", false, false, false, Nothing, Nothing, Nothing, Nothing, Nothing,
        new RuzuraDeze { UserId = "bot-1", Grade = 0, AvatarId = "bun" });

    static void Nothing() { }
}

[Scene("Gallery.Inactive")]
sealed class InactiveGallery : PanelGallery
{
    protected override bool IsPlaying => true;

    protected override void Open(Marshall marshall) => marshall.PlayerIsInactive(static () => { });
}

[Scene("Gallery.Connection")]
sealed class ConnectionGallery : PanelGallery
{
    protected override bool IsPlaying => true;

    protected override void Open(Marshall marshall)
    {
        marshall.ConnectionStatus(false, true);
        AutoPlayDataModel.Shared.Initialize(3);
        var autoPlay = marshall.GetComponent<AutoPlayControl>()!;
        autoPlay.BeginMatch(AutoPlayDataModel.Shared);
        autoPlay.Press();
    }
}
