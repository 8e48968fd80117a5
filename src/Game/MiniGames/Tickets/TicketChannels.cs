using static Harbinet.MiniGames.TicketScratchStartEvent;

namespace Harbinet.MiniGames;

/// <summary>The player turns to another kind of ticket. The kind that was open last stays known while the game runs.</summary>
public sealed class TicketSectionClickedEvent
    : GameEvent<TicketSectionClickedEvent.TicketSection, TicketSectionClickedEvent.SectionChangeType,
        TicketSectionClickedEvent.SameSelectionMode>
{
    TicketSection current;

    public enum TicketSection { Normal = 0, Premium = 1, Super = 2 }

    public enum SectionChangeType { WithAnimation = 0, Immediate = 1 }

    public enum SameSelectionMode { Allowed = 0, NotAllowed = 1 }

    public TicketSection Current => current;

    public int CurrentInt => (int)current;

    public override void RaiseEvent(TicketSection section, SectionChangeType change, SameSelectionMode mode)
    {
        if (mode == SameSelectionMode.NotAllowed && section == current)
            return;
        current = section;
        base.RaiseEvent(section, change, mode);
    }

    /// <summary>For the buttons: a press on the open kind does nothing.</summary>
    public void RaiseEvent(TicketSection section) => RaiseEvent(section, SectionChangeType.WithAnimation, SameSelectionMode.NotAllowed);
}

/// <summary>A drag over a ticket's foil begins.</summary>
public sealed class TicketScratchStartEvent : GameEvent<TicketPosition>
{
    public enum TicketPosition { Left = 0, Center = 1, Right = 2 }
}

/// <summary>Enough of a ticket's foil is gone.</summary>
public sealed class TicketScratchEndEvent : GameEvent<TicketPosition>;

/// <summary>A ticket comes forward to be scratched.</summary>
public sealed class TicketSelectedEvent : GameEvent;

/// <summary>Tickets were bought.</summary>
public sealed class TicketsBuyTextUpdate : GameEvent;

/// <summary>The three tickets get their symbols again, or other ones.</summary>
public sealed class SwitchAstrologicalSignsEvent
    : GameEvent<SwitchAstrologicalSignsEvent.LoadType, SwitchAstrologicalSignsEvent.TransitionMode>
{
    public enum LoadType { Previous = 0, New = 1 }

    public enum TransitionMode { WithAnimation = 0, Immediate = 1 }

    public void RaiseEventFromVideoButton() => RaiseEvent(LoadType.New, TransitionMode.WithAnimation);
}
