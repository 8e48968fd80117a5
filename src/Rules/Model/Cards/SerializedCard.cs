using System.Diagnostics.CodeAnalysis;

namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>A card as the wire knows it: its id alone.</summary>
public sealed class SerializedCard
{
    public int Id { get; set; }

    [return: NotNullIfNotNull(nameof(card))]
    public static implicit operator SerializedCard?(Card? card) => card is null ? null : new() { Id = card.Id };

    [return: NotNullIfNotNull(nameof(card))]
    public static implicit operator Card?(SerializedCard? card) => card is null ? null : GameUtils.GetCardById(card.Id);
}
