using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>
/// The local player's way to play: cards that may be played stand out, the others are dimmed. A click plays a card, and
/// so does dragging it onto the table.
/// </summary>
public sealed class HandView : Component
{
    const float PlayableRise = 52;
    const float HoverRise = 26;

    /// <summary>How far up a card must be dragged to be played, in canvas units.</summary>
    const float PlayDistance = 150;

    readonly HashSet<int> playable = [];
    Action<int>? chosen;

    public CardsOwner Cards { get; set; } = null!;

    /// <summary>Whether the player is asked for a card.</summary>
    public bool IsAsking => chosen is not null;

    /// <summary>
    /// The player tried the first card, which may not be played; the second one may, one of the same suit if there is any.
    /// </summary>
    public event Action<int, int>? Refused;

    /// <summary>Asks for one of the cards. A later question replaces an earlier one.</summary>
    public void Ask(IEnumerable<int> cards, Action<int> answer)
    {
        playable.Clear();
        playable.UnionWith(cards);
        chosen = answer;
        Show();
    }

    /// <summary>Takes the question back: the card has been played, by the player or by the time-out.</summary>
    public void StopAsking()
    {
        chosen = null;
        playable.Clear();
        Show();
    }

    /// <summary>Brings every card of the hand in line with the question. Call it after dealing, too.</summary>
    public void Show()
    {
        foreach (var card in Cards.Hand)
        {
            if (card.GetComponent<CardPointer>() is null)
                Listen(card);
            var mayPlay = chosen is null || playable.Contains(card.Id);
            card.Dim(!mayPlay);
            card.Raise(chosen is not null && mayPlay ? PlayableRise : 0);
        }
    }

    void Listen(CardView card)
    {
        var pointer = card.SceneObject.AddComponent<CardPointer>();
        pointer.Clicked += Choose;
        pointer.Hovered += Hover;
        pointer.MayLift = IsPlayable;
        pointer.Dropped += Drop;
    }

    bool IsPlayable(CardView card) => chosen is not null && card.Place.Area == CardArea.Hand && playable.Contains(card.Id);

    void Choose(CardView card)
    {
        if (card.Place.Area != CardArea.Hand || chosen is null)
            return;
        if (!playable.Contains(card.Id))
        {
            Tweens.Kill(card.Transform);
            card.Transform.TweenPunchRotation(new Vector3(0, 0, 4), 0.25f);
            Refused?.Invoke(card.Id, playable.MaxBy(id => Card.SuitOf(id) == Card.SuitOf(card.Id)));
            return;
        }

        var answer = chosen;
        StopAsking();
        answer(card.Id);
    }

    void Drop(CardView card)
    {
        var way = card.HeldAt!.Value.Y - Cards.Layout.PoseOf(card.Place).Position.Y;
        if (way > PlayDistance && IsPlayable(card) && !World.IsPaused)
        {
            Choose(card);
            return;
        }

        Cards.Close(PlayerID.Bottom);
        // On its way back it has sunk into its row, though it may still be played.
        Show();
    }

    void Hover(CardView card, bool over)
    {
        if (card.Place.Area == CardArea.Hand && IsPlayable(card))
            card.Raise(PlayableRise + (over ? HoverRise : 0), 0.1f);
    }
}
