namespace ZivazoV2;

/// <summary>
/// Every place on the card table, for the size that the screen has right now. Positions are measured from the middle
/// of the screen in canvas units; the table itself is made to fit between the score board and the hand.
/// </summary>
public sealed class TableLayout(RectTransform screen)
{
    public const float CardWidth = 250;
    public const float CardHeight = 350;

    public bool IsLandscape => ScreenShape.IsLandscape;

    public Vector2 Size => screen.Size;

    /// <summary>The height of the panel that lies over the lower half of the table; 0 without one.</summary>
    public float PanelHeight { get; set; }

    public float PanelScale => IsLandscape ? 0.77f * Roominess : 1;

    /// <summary>Where panels end, above the raised cards of the hand.</summary>
    public float PanelBottom => -Top + (IsLandscape ? 318 * Roominess : 466);

    float Right => Size.X / 2;

    float Top => Size.Y / 2;

    /// <summary>The table with its rim. It grows with the window, and so do the gaps between the players.</summary>
    public Rect Table
    {
        get
        {
            if (!IsLandscape)
            {
                var width = MathF.Min(Size.X - 72, 1008 + (Size.X - 1080) * 0.72f);
                var top = Top - 318;
                var bottom = -Top + 580;
                return new Rect(-width / 2, bottom, width, MathF.Max(600, top - bottom));
            }

            var upper = Top - 122 * Roominess;
            var height = MathF.Max(400, upper + Top - 268 * Roominess);
            var across = MathF.Min(Size.X - 600 / Roominess / Roominess, height * 2.1f);
            return new Rect(-across / 2, upper - height, across, height);
        }
    }

    /// <summary>A long table has round ends, any other only round corners.</summary>
    public bool IsOval => IsLandscape && Table.Width >= Table.Height * 1.7f;

    /// <summary>For the score board, the buttons and the notices: near a square, units are small and there is room to spare.</summary>
    public float HudScale => IsLandscape ? 1 + (Roominess - 1) * 0.7f : Math.Clamp(Size.X / 1200, 1, 1.2f);

    /// <summary>An open panel would cover the local player and the chat button: they climb onto its corners.</summary>
    public bool IsCrowded => PanelHeight > 0 && !IsLandscape && Size.X < 1440;

    /// <summary>The middle of a player's portrait.</summary>
    public Vector2 Seat(PlayerID player)
    {
        var table = Table;
        var side = IsLandscape
            ? new Vector2(table.XMax, table.Center.Y + 10)
            : new Vector2(MathF.Min(Right - 124, table.XMax), table.Center.Y + 199);
        return player switch
        {
            PlayerID.Left => side with { X = -side.X },
            PlayerID.Right => side,
            PlayerID.Top => new Vector2(0, table.YMax - (IsLandscape ? 4 : 34)),
            _ when IsLandscape => new Vector2(-HandReach, -Top + 152 * HudScale),
            _ => new Vector2(-side.X, IsCrowded ? PanelBottom + PanelHeight + 24 : -Top + 582),
        };
    }

    /// <summary>How far from the middle the local player sits beside the hand; a very wide window doesn't take the two apart.</summary>
    float HandReach => MathF.Min(Right - 130 - 50 * (HudScale - 1), 900);

    /// <summary>The middle and the scale of the contract's plate: below the score across, left of the partner upright.</summary>
    public (Vector2 Middle, float Scale) Contract
    {
        get
        {
            if (IsLandscape)
                return (new Vector2(-Right + 186 * HudScale, Top - 206 * HudScale), 0.86f * HudScale);
            var scale = Math.Clamp(Size.X / 1140, 1, 1.3f);
            return (new Vector2(-132 - ContractPlate.Size.X / 2 * scale, Table.YMax - 14), scale);
        }
    }

    /// <summary>From the middle of a portrait to the right edge of the window; for the local player, to a full hand.</summary>
    public float RoomBeside(PlayerID player) => (player == PlayerID.Bottom ? FullHandLeft : Right - 12) - Seat(player).X;

    float FullHandLeft => InHand(0, 8).Position.X - CardWidth / 2 * InHand(0, 8).Scale;

    public float SeatSizeOf(PlayerID player) => player == PlayerID.Bottom && IsCrowded ? 126 : SeatSize;

    float SeatSize => IsLandscape ? 142 * HudScale : 158;

    /// <summary>The chat button, measured from the lower right corner of the screen.</summary>
    public Vector2 Chat => IsLandscape ? new Vector2(HandReach + 14 - Right, 126)
        : new Vector2(Seat(PlayerID.Right).X + 10 - Right, IsCrowded ? PanelBottom + PanelHeight + Top + 14 : 568);

    /// <summary>How far above the chat button its emoji begin. The larger the cards, the further the hand reaches below them.</summary>
    public float EmojiLift => 30 + (Roominess - 1) * 470;

    public Vector2 TrickMiddle => Table.Center + new Vector2(0, IsLandscape ? 0 : 34);

    /// <summary>The middle of a row of declared cards of that width: on the table, beside the player who declares.</summary>
    public Vector2 Declared(PlayerID player, float width)
    {
        var seat = Seat(player);
        return player switch
        {
            PlayerID.Top => seat + new Vector2(0, IsLandscape ? -206 * HudScale : -236),
            PlayerID.Bottom => IsLandscape ? new Vector2(0, Table.YMin + 170) : new Vector2(0, Table.YMin + 236),
            _ when IsLandscape => seat + new Vector2((width / 2 + 150) * (player == PlayerID.Left ? 1 : -1), 0),
            _ => new Vector2((Table.XMax - 12 - width / 2) * (player == PlayerID.Left ? -1 : 1), seat.Y - 238),
        };
    }

    /// <summary>Whether a host explains the game: he and his words need the room beside the cards.</summary>
    public bool HasHost { get; set; }

    /// <summary>The last trick in small; nowhere when there is too little room beside the cards.</summary>
    public Vector2? LastTrick
    {
        get
        {
            if (HasHost)
                return null;
            if (IsOval)
                return new Vector2(Right - 244 * HudScale, Top - 126);
            var corner = new Vector2(Table.XMax - 168, Table.YMin + 176);
            var cardAbove = InTrick(PlayerID.Right).Position.Y - CardHeight / 2 * TrickScale;
            return IsLandscape || cardAbove - corner.Y > 120 ? corner : null;
        }
    }

    public CardPose PoseOf(CardPlace place) => place.Area switch
    {
        CardArea.Hand => InHand(place.Index, place.Count),
        CardArea.Fan => InFan(place.Player, place.Index, place.Count),
        CardArea.Trick => InTrick(place.Player),
        CardArea.TurnedUp => TurnedUp,
        CardArea.DeckAside => TurnedUp with
        {
            Position = TurnedUp.Position + new Vector2(place.Index * 0.5f - 2 * TurnedUpAside, place.Index * 0.7f - 4),
            Scale = TurnedUp.Scale * 0.92f,
        },
        CardArea.Won => new CardPose(Seat(place.Player), 0, TrickScale * 0.4f),
        _ => new CardPose(TrickMiddle + new Vector2(place.Index * 0.5f, place.Index * 0.7f), 0, 0.56f),
    };

    float TrickScale => IsLandscape ? 0.605f * Roominess : 0.77f;

    /// <summary>The card that is offered as trump, right of the middle: the pack lies to its left, a little below it.</summary>
    CardPose TurnedUp => IsLandscape
        ? new CardPose(TrickMiddle + new Vector2(TurnedUpAside, 105 * Roominess), 2, 0.5f * Roominess)
        : new CardPose(TrickMiddle + new Vector2(TurnedUpAside, 90), 2, 0.82f);

    float TurnedUpAside => IsLandscape ? 42 * Roominess : 66;

    /// <summary>How much larger the cards may be where the window lies across but is rather high.</summary>
    float Roominess => IsLandscape ? Math.Clamp(Size.Y / 1080, 1, 1.4f) : 1;

    /// <summary>The open hand: an arc along the lower edge that keeps every card's index visible.</summary>
    CardPose InHand(int index, int count)
    {
        var scale = IsLandscape ? 0.72f * Roominess : 0.92f;
        var step = IsLandscape ? 112f * Roominess : MathF.Min(109, (Size.X - 96 - CardWidth * scale) / 7);
        var fromMiddle = index - (count - 1) / 2f;
        var angle = -fromMiddle * (IsLandscape ? 2.2f : 3.5f);
        var sag = fromMiddle * fromMiddle * (IsLandscape ? 2.6f * Roominess : 5.6f);
        var height = -Top + (IsLandscape ? 182 * Roominess : 268);
        return new CardPose(new Vector2(fromMiddle * step, height - sag), angle, scale);
    }

    /// <summary>Backs spread behind a portrait, towards the middle of the table.</summary>
    CardPose InFan(PlayerID player, int index, int count)
    {
        var towards = player switch { PlayerID.Left => 0f, PlayerID.Right => 180f, _ => -90f };
        var spread = MathF.Min(15, 96f / Math.Max(1, count));
        var angle = towards + (index - (count - 1) / 2f) * (player == PlayerID.Left ? -spread : spread);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        return new CardPose(Seat(player) + new Vector2(cos, sin) * SeatSize * 0.6f, angle + 90, 0.27f * (IsLandscape ? HudScale : 1));
    }

    CardPose InTrick(PlayerID player)
    {
        var (away, turn) = player switch
        {
            PlayerID.Left => (new Vector2(IsLandscape ? -172 : -210, IsLandscape ? -14 : -70), 6f),
            PlayerID.Right => (new Vector2(IsLandscape ? 172 : 210, IsLandscape ? -14 : -70), -6f),
            PlayerID.Top => (new Vector2(0, IsLandscape ? 92 : 102), -1.6f),
            _ => (new Vector2(0, IsLandscape ? -142 : -198), 0f),
        };
        return new CardPose(TrickMiddle + away * Roominess, turn, TrickScale);
    }
}
