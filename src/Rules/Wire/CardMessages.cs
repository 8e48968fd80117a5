using Google.Protobuf;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>Cards, and what is made of cards alone.</summary>
static class CardMessages
{
    public static readonly Message<SerializedCard> SerializedCard = new Message<SerializedCard>(() => new())
        .AlwaysInt(1, card => card.Id, (card, value) => card.Id = value);

    public static readonly Message Card = new CardMessage();

    public static readonly Message<Declaration> Declaration = new Message<Declaration>(() => new())
        .AlwaysEnum(1, made => made.DeclarationType, (made, value) => made.DeclarationType = value)
        .Repeated(2, Card, made => made.Cards, (made, card) => made.Cards.Add(card))
        .AlwaysInt(3, made => made.Declarator, (made, value) => made.Declarator = value);

    public static readonly Message<SetOfDeclarations> SetOfDeclarations = new Message<SetOfDeclarations>(() => new())
        .Repeated(1, Declaration, set => set.declarations, (set, made) => set.declarations.Add(made))
        .AlwaysInt(2, set => set.teamID, (set, value) => set.teamID = value);

    public static readonly Message<Discard> Discard = new Message<Discard>(() => new())
        .AlwaysInt(1, discard => discard.PlayerID, (discard, value) => discard.PlayerID = value)
        .Nested(2, Card, discard => discard.card, (discard, card) => discard.card = card);

    public static readonly Message<Trick> Trick = new Message<Trick>(() => new())
        .Repeated(1, Discard, trick => trick.Discards, (trick, discard) => trick.Discards.Add(discard))
        .AlwaysInt(2, trick => trick.winnerPlayerId, (trick, value) => trick.winnerPlayerId = value)
        .AlwaysInt(3, trick => trick.Score, (trick, value) => trick.Score = value);

    /// <summary>A card travels as its id and arrives as the one shared card of that id.</summary>
    sealed class CardMessage : Message
    {
        public override void Write(object value, CodedOutputStream output) => SerializedCard.Write((SerializedCard)(Card)value, output);

        public override object Read(object? into, CodedInputStream input)
        {
            var id = ((SerializedCard)SerializedCard.Read(null, input)).Id;
            return GameUtils.IsCardId(id) ? GameUtils.GetCardById(id) : throw new WireFormatException($"No card has the id {id}");
        }
    }
}
