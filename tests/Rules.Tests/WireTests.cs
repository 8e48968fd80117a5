using Google.Protobuf;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

/// <summary>The bytes that other clients send and expect.</summary>
public class WireTests
{
    static readonly ZivazoSerializer serializer = new();

    public static TheoryData<string, GameAction> Moves => new()
    {
        { "22 04 08 02 10 11", new PlayCard { PlayerId = 2, SelectedCard = 17 } },
        { "22 00", new PlayCard() },
        { "2A 00", new StartGame() },
        { "32 02 08 03", new JePasseContractCoinche { PlayerId = 3 } },
        { "3A 04 08 01 10 51", new JePrendsContractCoinche { PlayerId = 1, Value = TargetScoreZivazoCoinche.A80 } },
        {
            "3A 07 08 02 10 FA 01 18 04",
            new JePrendsContractCoinche { PlayerId = 2, Value = TargetScoreZivazoCoinche.Capot, Trump = ContractSuit.AllTrump }
        },
        { "42 02 08 03", new JeCoincheContractCoinche { PlayerId = 3 } },
        { "0A 08 08 01 18 03 20 01 28 09", new ContractProposalZivazo { Subscriber = 1, Trump = SuitType.Spades, isPassed = true, CardId = 9 } },
        {
            "1A 12 0A 10 08 14 12 02 08 00 12 02 08 01 12 02 08 02 18 02",
            new MakeDeclaration { declarations = [new(Deal.Cards("7H 8H 9H"), DeclarationType.Third, 2)] }
        },
    };

    [Theory]
    [MemberData(nameof(Moves), DisableDiscoveryEnumeration = true)]
    public void AMoveHasTheseBytesAndComesBack(string hex, GameAction move)
    {
        var bytes = Convert.FromHexString(hex.Replace(" ", ""));
        Assert.Equal(hex, Hex(serializer.ToBytes(move)));
        var read = serializer.FromBytes<GameAction>(bytes);
        Assert.IsType(move.GetType(), read);
        Assert.Equal(hex, Hex(serializer.ToBytes(read)));
    }

    static string Hex(byte[] bytes) => BitConverter.ToString(bytes).Replace('-', ' ');

    [Theory]
    [InlineData("", "names no move")]
    [InlineData("12 02 08 01", "names no move")]
    [InlineData("20 05", "whole move")]
    [InlineData("22 00 32 00", "whole move")]
    [InlineData("3A 04 08 01 10 55", "85 isn't a TargetScoreZivazoCoinche")]
    [InlineData("3A 05 10 51 18 06", "Not a valid")]
    [InlineData("3A 04 10 51 18 06", "6 isn't a ContractSuit")]
    [InlineData("1A 06 0A 04 12 02 08 20", "No card has the id 32")]
    [InlineData("22 7F 08 01", "Not a valid")]
    [InlineData("22 FF FF FF FF 07 08", "Not a valid")]
    [InlineData("22 02 0A 00", "wire type")]
    [InlineData("22 00 4E", "wire type 6")]
    public void ABadMoveIsRefusedWithItsReason(string hex, string reason)
    {
        var error = Assert.Throws<WireFormatException>(() => serializer.FromBytes<GameAction>(Convert.FromHexString(hex.Replace(" ", ""))));
        Assert.Contains(reason, error.Message);
    }

    [Fact]
    public void FieldsOfNewerClientsAreSkipped()
    {
        var move = serializer.FromBytes<GameAction>(Convert.FromHexString("4A020801" + "22060802101148" + "01"));
        Assert.Equal("[PlayCard: PlayerId=2, SelectedCard=17, Undoable=False]", move.ToString());
    }

    [Fact]
    public void OnlyMovesThatPlayersMakeCanBeSent()
    {
        Assert.Throws<WireFormatException>(() => serializer.ToBytes(new StartPlay()));
        Assert.Throws<WireFormatException>(() => serializer.ToBytes(new ContractProposalCoinche()));
        Assert.Throws<WireFormatException>(() => serializer.ToBytes(new JePrendsContractCoinche { Value = (TargetScoreZivazoCoinche)85 }));
        Assert.Throws<WireFormatException>(() => serializer.FromBytes<GameAction>(new byte[ZivazoSerializer.LongestMessage + 1]));
    }

    [Fact]
    public void ScoresComeBackAlsoFromThePackedForm()
    {
        var match = new MatchState(501) { scores = [new([1, 2], [0, 20], [0, 0], [10, 0], [0, 0], [0, 160])] };
        var bytes = Hex(serializer.ToBytes(match));
        Assert.EndsWith("30 00 30 A0 01", bytes);
        var read = serializer.DeepClone(match);
        Assert.Equal((501, match.scores[0].ToString()), (read.MatchTargetScore, read.scores.Single().ToString()));
        Assert.Equal([0, 160], serializer.FromBytes<GameFinalScore>([0x32, 3, 0, 0xA0, 1]).contractScore);
    }

    [Fact]
    public void AContractKeepsItsNegativeCard()
    {
        var bytes = serializer.ToBytes(new Contract { CardId = -1 });
        Assert.EndsWith("48 FF FF FF FF FF FF FF FF FF 01", Hex(bytes));
        Assert.Equal(-1, serializer.FromBytes<Contract>(bytes).CardId);
    }

    [Fact]
    public void AStateIsWrittenButItsPlayersCannotBeMadeFromIt()
    {
        var game = RandomTable.Deal(GameMode.Coinche, 3);
        var bytes = serializer.ToBytes(game.GameState);
        var error = Assert.Throws<WireFormatException>(() => serializer.FromBytes<GameState>(bytes));
        Assert.Contains("PlayerHand", error.Message);

        var read = serializer.DeepClone(
            new GameState { gameMode = GameMode.Coinche, currentPlayerId = 0, CurrentSuit = SuitType.Hearts, seed = 7 });
        Assert.Equal((GameMode.Coinche, -1, SuitType.Hearts, 7), (read.gameMode, read.currentPlayerId, read.CurrentSuit, read.seed));
    }

    [Fact]
    public void EveryTypeHasItsKey()
    {
        Assert.Equal(13, serializer.GetKeyImpl(typeof(PlayCard)));
        Assert.Equal(20, serializer.GetKeyImpl(typeof(Deck)));
        Assert.Equal(31, serializer.GetKeyImpl(typeof(DeclarationType)));
        Assert.Equal(-1, serializer.GetKeyImpl(typeof(StartPlay)));
        Assert.Equal("08 03", Hex(serializer.ToBytes(GamePhase.SecondTurnForContractProposal)));
        Assert.Equal(GamePhase.Play, serializer.Deserialize(22, null, new CodedInputStream([8, 4])));
    }
}
