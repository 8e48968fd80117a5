namespace Harbinet.Emoji;

/// <summary>The two ways in which a collection is laid out: the slots for matches, and the grid of all others.</summary>
static class EmojiGrid
{
    public const int Columns = 4;

    /// <summary>Two rows of numbered keys.</summary>
    public static Element Slots(List<EmojiUI> cells) => Area([.. Enumerable.Range(0, EmojiCollection.Slots).Select(slot =>
        Area(EmojiUI.Cell("ui/key", Number(slot + 1)).Named($"slot-{slot}").Out<EmojiUI>(cells.Add)
                .Part(Axis.Horizontal, slot % Columns, Columns, 22))
            .Part(Axis.Vertical, slot / Columns, EmojiCollection.Slots / Columns, 22))]);

    /// <summary>Slots beyond the player's emoji stay as they are.</summary>
    public static void FillSlots(List<EmojiUI> slots, List<Emoji> chosen, Action<EmojiUI> tapped)
    {
        foreach (var (slot, emoji) in slots.Zip(chosen))
            slot.Fill(tapped, emoji);
    }

    /// <summary>Makes all cells anew, and completes the last row with empty ones.</summary>
    public static List<EmojiUI> Refill(Transform grid, List<Emoji> emoji, Action<EmojiUI> tapped)
    {
        grid.Clear();
        var cells = emoji.ConvertAll(shown =>
        {
            var cell = EmojiUI.Cell("emoji/cell").Named(shown.Id)(grid).GetComponent<EmojiUI>()!;
            cell.Fill(tapped, shown);
            return cell;
        });
        grid.Build([.. Enumerable.Repeat(EmptyCell(), (Columns - emoji.Count % Columns) % Columns)]);
        return cells;
    }

    static Element Number(int number) =>
        Picture("ui/round-dark").Size(46, 49).At(new Vector2(0, 1), 10, -10)
            .Containing(WhiteText($"{number}", Theme.SmallestText).Fill(bottom: 3));
}
