using System.Numerics;
using Harbinet.Engine;
using Harbinet.MiniGames;

namespace Harbinet.Tools;

/// <summary>The hand of somebody who plays a mini-game.</summary>
public static class MiniGamePlayer
{
    const double Frame = 1 / 60.0;

    /// <summary>The turns of a zigzag over the foil of the ticket that is out, from its top down; none without a ticket.</summary>
    public static Vector2[] WayOverFoil(this GameRig rig, int strokes) =>
        rig.Active<ScratchExtended>().FirstOrDefault(static surface => surface.Enabled)?.RectTransform is { } foil
            ? [.. Enumerable.Range(0, strokes + 1).Select(turn =>
                foil.TransformPoint(
                    foil.Rect.Min + foil.Rect.Size * new Vector2(turn % 2 == 0 ? 0.04f : 0.96f, 0.97f - 0.94f * turn / strokes)))]
            : [];

    public static void Scratch(this GameRig rig, int strokes) => rig.Trace(rig.WayOverFoil(strokes));

    /// <summary>Chooses the middle ticket and scratches it whole.</summary>
    public static void ScratchATicket(this GameRig rig)
    {
        rig.Run(1);
        rig.Click("ticket 2");
        rig.Run(0.5);
        rig.Click("ticket 2");
        rig.Run(1);
        rig.Scratch(strokes: 12);
    }

    /// <summary>Drags the card on the deck to a colour.</summary>
    public static void GuessColour(this GameRig rig, bool isRed)
    {
        rig.RunUntil(() => rig.Active<CardEventHandlerRedOrBlack>().Any(static card => card.Enabled));
        var (card, target) = (rig.Active<CardEventHandlerRedOrBlack>().Last(static card => card.Enabled).RectTransform,
            rig.Active<RedOrBlackTarget>().First(target => isRed == (target.seed == 1)).RectTransform);
        rig.Trace(card.TransformPoint(card.Rect.Center), target.TransformPoint(target.Rect.Center));
    }

    static void Trace(this GameRig rig, params Vector2[] points)
    {
        MoveTo(points[0]);
        PointerInput.Press();
        rig.Step(Frame);
        foreach (var (from, to) in points.Zip(points.Skip(1)))
            for (var step = 1; step <= 8; step++)
            {
                MoveTo(Vector2.Lerp(from, to, step / 8f));
                rig.Step(Frame);
            }

        PointerInput.Release();
        rig.Step(Frame);
    }

    static void MoveTo(Vector2 at) => PointerInput.Move(at.X / Screen.Density, (Screen.Height - at.Y) / Screen.Density);
}
