using Google.Protobuf;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// States and scores. These messages drop a part of what they are made from: zones travel without their cards, and
/// a game state doesn't tell seat 0 from no seat. To save or rejoin a game, keep its seed and its moves instead.
/// </summary>
static class StateMessages
{
    public static readonly Message Zone = new ZoneMessage();

    public static readonly Message<Contract> Contract = new Message<Contract>(() => new())
        .AlwaysInt(1, contract => contract.Subscriber, (contract, value) => contract.Subscriber = value)
        .AlwaysInt(2, contract => contract.TargetScore, (contract, value) => contract.TargetScore = value)
        .AlwaysEnum(3, contract => contract.Trump, (contract, value) => contract.Trump = value)
        .AlwaysBool(4, contract => contract.Taken, (contract, value) => contract.Taken = value)
        .AlwaysBool(5, contract => contract.Double, (contract, value) => contract.Double = value)
        .AlwaysBool(6, contract => contract.ReDouble, (contract, value) => contract.ReDouble = value)
        .AlwaysBool(7, contract => contract.AllTrump, (contract, value) => contract.AllTrump = value)
        .AlwaysBool(8, contract => contract.NoTrump, (contract, value) => contract.NoTrump = value)
        .AlwaysInt(9, contract => contract.CardId, (contract, value) => contract.CardId = value);

    public static readonly Message<Team> Team = new Message<Team>(() => new())
        .AlwaysInt(1, team => team.Id, (team, value) => team.Id = value)
        .AlwaysBool(2, team => team.gotRezivazo, (team, value) => team.gotRezivazo = value);

    public static readonly Message<Player> Player = new Message<Player>(() => new())
        .AlwaysInt(1, player => player.Id, (player, value) => player.Id = value)
        .AlwaysInt(2, player => player.TeamId, (player, value) => player.TeamId = value)
        .Nested(3, Zone, player => player.Hand, (player, zone) => player.Hand = zone)
        .Nested(4, Zone, player => player.Game, (player, zone) => player.Game = zone)
        .Nested(5, Zone, player => player.collectedCards, (player, zone) => player.collectedCards = zone);

    public static readonly Message<GameFinalScore> GameFinalScore = new Message<GameFinalScore>(() => new())
        .Ints(1, score => score.cardsScore, (score, values) => score.cardsScore = values)
        .Ints(2, score => score.declarationsScore, (score, values) => score.declarationsScore = values)
        .Ints(3, score => score.rezivazoScore, (score, values) => score.rezivazoScore = values)
        .Ints(4, score => score.dixDeDerScore, (score, values) => score.dixDeDerScore = values)
        .Ints(5, score => score.capotScore, (score, values) => score.capotScore = values)
        .Ints(6, score => score.contractScore, (score, values) => score.contractScore = values);

    public static readonly Message<MatchState> MatchState = new Message<MatchState>(() => new())
        .Int(1, match => match.MatchTargetScore, (match, value) => match.MatchTargetScore = value)
        .Repeated(2, GameFinalScore, match => match.scores, (match, score) => match.scores.Add(score));

    public static readonly Message<GameInitializer> GameInitializer = new Message<GameInitializer>(() => new())
        .Int(1, game => game.numberOfPlayers, (game, value) => game.numberOfPlayers = value)
        .Enum(2, game => game.gameMode, (game, value) => game.gameMode = value)
        .Int(3, game => game.randomSeed, (game, value) => game.randomSeed = value)
        .Nested(4, MatchState, game => game.matchState, (game, match) => game.matchState = match);

    public static readonly Message<GameState> GameState = new Message<GameState>(() => new())
        .Enum(1, game => game.gameMode, (game, value) => game.gameMode = value)
        .Repeated(2, Team, game => game.teams, (game, team) => game.teams = [.. game.teams, team])
        .Repeated(3, CardMessages.Card, game => game.allCards, (game, card) => game.allCards.Add(card))
        .Repeated(4, Player, game => game.players, (game, player) => game.players.Add(player))
        .Int(5, game => game.currentPlayerId, (game, value) => game.currentPlayerId = value)
        .Enum(6, game => game.gamePhase, (game, value) => game.gamePhase = value)
        .Int(7, game => game.startingPlayerId, (game, value) => game.startingPlayerId = value)
        .Bool(8, game => game.finished, (game, value) => game.finished = value)
        .Int(9, game => game.winnerId, (game, value) => game.winnerId = value)
        .Int(10, game => game.numberOfPlayers, (game, value) => game.numberOfPlayers = value)
        .Nested(11, Contract, game => game.contract, (game, contract) => game.contract = contract)
        .Nested(12, CardMessages.SetOfDeclarations, game => game.setOfDeclarations, (game, set) => game.setOfDeclarations = set)
        .Nested(13, Zone, game => game.deck, (game, deck) => game.deck = deck)
        .Repeated(14, CardMessages.Trick, game => game.gameTricks, (game, trick) => game.gameTricks.Add(trick))
        .Nested(15, Player, game => game.CurrentPlayer)
        .Nested(16, Team, game => game.CurrentTeam)
        .OptionalInt(17, game => (int?)game.CurrentSuit, (game, value) => game.CurrentSuit = WireEnum<SuitType>.FromNumber(value))
        .Nested(18, Team, game => game.Winner)
        .Int(19, game => game.seed, (game, value) => game.seed = value)
        .Int(20, game => game.lastTrickTeamid, (game, value) => game.lastTrickTeamid = value)
        .Repeated(21, Zone, game => game.zones, (game, zone) => game.zones.Add(zone))
        .Nested(22, Zone, game => game.TrumpShown, (game, zone) => game.TrumpShown = zone);

    /// <summary>A zone is no more than a mark of its kind; a plain zone is empty.</summary>
    sealed class ZoneMessage : Message
    {
        const int DeckNumber = 3;

        static readonly Dictionary<int, Type> kinds = new()
        {
            [1] = typeof(PlayerHand),
            [2] = typeof(PlayerGame),
            [DeckNumber] = typeof(Deck),
            [4] = typeof(PlayerCollectedCards),
        };

        public override IEnumerable<Type> Subtypes => kinds.Values;

        public override void Write(object value, CodedOutputStream output)
        {
            var type = value.GetType();
            if (type == typeof(Zone))
                return;
            var number = kinds.FirstOrDefault(kind => kind.Value == type).Key;
            if (number == 0)
                throw new WireFormatException($"A {type.Name} can't be sent as a zone");
            output.WriteTag(number, WireFormat.WireType.LengthDelimited);
            output.WriteLength(0);
        }

        public override object Read(object? into, CodedInputStream input)
        {
            ReadFields(input, (number, _) =>
            {
                if (!kinds.TryGetValue(number, out var kind) || into?.GetType() == kind)
                    return false;
                // A player's zone belongs to its player and can't come into being here.
                into = number == DeckNumber ? new Deck() : throw new WireFormatException($"Can't create a {kind.Name} from a message");
                return false;
            });
            return into ?? new Zone();
        }
    }
}
