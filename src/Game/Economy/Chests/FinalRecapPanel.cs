using Harbinet.Economy;

namespace Harbinet.NewHome.RedeemChestPanel;

/// <summary>All prizes of a chest at once: the large ones in rows of three, then ingredients and stickers in rows of four.</summary>
public sealed class FinalRecapPanel : Component
{
    public RectTransform content = null!;

    /// <summary>Adds to what is there.</summary>
    public void Fill(List<AggregatedChestPrize> groups)
    {
        var big = PrizesOf(group => !group.IsSmall);
        List<Prize>[] parts =
        [
            big,
            PrizesOf(group => group.RedeemableType == RedeemableType.Ingredient),
            PrizesOf(group => group.RedeemableType == RedeemableType.Collectibles),
        ];
        parts = [.. parts.Where(part => part.Count > 0)];
        foreach (var (index, part) in parts.Index())
        {
            if (index > 0)
                content.Build(Kit.Fill(Theme.Mist.WithAlpha(0.25f)).Layout(height: 3).Named("Divisor"));
            RedeemRow.FillRows(content, part, part == big ? RedeemRow.BigCards : RedeemRow.SmallCards, isAlone: parts.Length == 1);
        }

        LayoutRebuilder.ForceRebuildImmediate(content);

        List<Prize> PrizesOf(Func<AggregatedChestPrize, bool> fits) => [.. groups.Where(fits).SelectMany(group => group.Prizes)];
    }
}

/// <summary>A row of prize cards. Each row starts one step after the one above, so that they turn over in a diagonal wave.</summary>
public sealed class RedeemRow : Component
{
    public const int BigCards = 3;
    public const int SmallCards = 4;

    public float interRowDelay = 0.12f;

    public static void FillRows(Transform content, List<Prize> prizes, int cardsInRow, bool isAlone = true)
    {
        // A single row fills the width; two must fit the height.
        var card = ChestPrizeCard.Card(cardsInRow == SmallCards ? 0.84f : prizes.Count > cardsInRow || !isAlone ? 0.9f : 1.15f);
        foreach (var (index, row) in prizes.Chunk(cardsInRow).Index())
            Row(Theme.GroupGap, [.. Enumerable.Repeat(card, cardsInRow)])(content).AddComponent<RedeemRow>().Fill(index, row);
    }

    public void Fill(int rowIndex, Prize[] prizes)
    {
        foreach (var (i, card) in GetComponentsInChildren<ChestPrizeCard>(includeInactive: true).Index())
        {
            card.SceneObject.SetActive(i < prizes.Length);
            if (i < prizes.Length)
                card.PopCard(prizes[i], interRowDelay * (rowIndex + i));
        }
    }
}
