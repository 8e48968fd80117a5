using Google.Protobuf;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>The moves. Players of one match exchange these bytes, with clients of different age: no number here may ever change.</summary>
static class MoveMessages
{
    public static readonly Message GameAction = new GameActionMessage(
        (1, typeof(ContractProposalZivazo), new Message<ContractProposalZivazo>(() => new())
            .Int(1, bid => bid.Subscriber, (bid, value) => bid.Subscriber = value)
            .Int(2, bid => bid.TargetScore, (bid, value) => bid.TargetScore = value)
            .Enum(3, bid => bid.Trump, (bid, value) => bid.Trump = value)
            .Bool(4, bid => bid.isPassed, (bid, value) => bid.isPassed = value)
            .Int(5, bid => bid.CardId, (bid, value) => bid.CardId = value)),
        (3, typeof(MakeDeclaration), new Message<MakeDeclaration>(() => new())
            .Repeated(1, CardMessages.Declaration, move => move.declarations, (move, made) => (move.declarations ??= []).Add(made))),
        (4, typeof(PlayCard), new Message<PlayCard>(() => new())
            .Int(1, move => move.PlayerId, (move, value) => move.PlayerId = value)
            .Int(2, move => move.SelectedCard, (move, value) => move.SelectedCard = value)),
        (5, typeof(StartGame), new Message<StartGame>(() => new())),
        (6, typeof(JePasseContractCoinche), new Message<JePasseContractCoinche>(() => new())
            .Int(1, bid => bid.PlayerId, (bid, value) => bid.PlayerId = value)),
        (7, typeof(JePrendsContractCoinche), new Message<JePrendsContractCoinche>(() => new())
            .Int(1, bid => bid.PlayerId, (bid, value) => bid.PlayerId = value)
            .Enum(2, bid => bid.Value, (bid, value) => bid.Value = value)
            .Enum(3, bid => bid.Trump, (bid, value) => bid.Trump = value)),
        (8, typeof(JeCoincheContractCoinche), new Message<JeCoincheContractCoinche>(() => new())
            .Int(1, bid => bid.PlayerId, (bid, value) => bid.PlayerId = value)));

    /// <summary>A move is one field, whose number says which move it is and whose content is the move itself.</summary>
    sealed class GameActionMessage(params (int Number, Type Type, Message Body)[] moves) : Message
    {
        public override IEnumerable<Type> Subtypes => moves.Select(move => move.Type);

        public override void Write(object value, CodedOutputStream output)
        {
            var move = Array.Find(moves, move => move.Type == value.GetType());
            if (move.Body is null)
                throw new WireFormatException($"A {value.GetType().Name} can't be sent as a move");
            move.Body.WriteNested(move.Number, value, output);
        }

        public override object Read(object? into, CodedInputStream input)
        {
            object? read = null;
            ReadFields(input, (number, type) =>
            {
                var move = Array.Find(moves, move => move.Number == number);
                if (move.Body is null)
                    return false;
                if (type != WireFormat.WireType.LengthDelimited || read is not null)
                    throw new WireFormatException($"A message must hold one whole move, but field {number} is another or none");
                read = move.Body.ReadNested(into?.GetType() == move.Type ? into : null, input);
                return true;
            });
            return read ?? throw new WireFormatException("Can't create a GameAction: the message names no move");
        }
    }
}
