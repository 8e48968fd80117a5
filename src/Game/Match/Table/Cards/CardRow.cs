namespace ZivazoV2;

/// <summary>A few open cards in a row that only show themselves: each one covers the last, up to its index.</summary>
public static class CardRow
{
    const float IndexShare = 0.5f;

    public static float Width(int count, float height) => CardWidth(height) * (1 + (count - 1) * IndexShare);

    public static Element Of(IReadOnlyList<int> cards, float height)
    {
        var width = CardWidth(height);
        return Area([.. cards.Select((card, i) => Area(
                Around("ui/shadow-card", height / TableLayout.CardHeight, 0.8f),
                Picture(CardPictures.KeyOf(card)).Fill())
            .Size(width, height).At(new Vector2(0, 0.5f), width * (0.5f + i * IndexShare)))])
            .Size(Width(cards.Count, height), height).Named("cards");
    }

    static float CardWidth(float height) => height * TableLayout.CardWidth / TableLayout.CardHeight;
}
