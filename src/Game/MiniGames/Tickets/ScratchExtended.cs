using static Harbinet.MiniGames.TicketScratchStartEvent;

namespace Harbinet.MiniGames;

/// <summary>The foil over one ticket's prize. It tells the whole panel when it is touched and when it is gone.</summary>
public sealed class ScratchExtended : Scratch
{
    public TicketPosition myPosition;

    public ScratchExtended()
    {
        ScratchStart.AddListener(_ => ServiceLocator.TicketScratchStart.RaiseEvent(myPosition));
        ScratchDone.AddListener(_ => ServiceLocator.TicketScratchEnd.RaiseEvent(myPosition));
    }
}

/// <summary>A stroke that begins here, beside the foil, scratches where it crosses it.</summary>
public sealed class StrokeFromBeside : Component, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>The foil of the ticket that is out.</summary>
    public Func<ScratchExtended?> foil = static () => null;

    public void OnBeginDrag(PointerEvent e) => Foil?.OnBeginDrag(e);

    public void OnDrag(PointerEvent e)
    {
        Foil?.OnDrag(e);
        if (Foil?.GetComponent<ScratchAudioController>() is { Enabled: true } sound)
            sound.OnDrag(e);
    }

    public void OnEndDrag(PointerEvent e) => Foil?.OnEndDrag(e);

    ScratchExtended? Foil => foil() is { Enabled: true } present ? present : null;
}

/// <summary>Sounds while the pointer scratches.</summary>
public sealed class ScratchAudioController : Component, IDragHandler
{
    /// <summary>The sound loops, and would be cut at once without a time. The next move prolongs it.</summary>
    const float Tail = 0.12f;

    public void OnDrag(PointerEvent e) => FXController.Instance?.PlaySoundWithDuration(SoundId.scratch, Tail);
}

/// <summary>Lets only the ticket sound that is being scratched.</summary>
public sealed class TicketsAudioController : Component
{
    /// <summary>The sound of each ticket, by its position.</summary>
    public ScratchAudioController[] audios = [];

    protected override void OnEnable()
    {
        MuteTicketAudio();
        ListenWhileEnabled(ServiceLocator.TicketScratchStart, SetAudio);
        ListenWhileEnabled(ServiceLocator.TicketScratchEnd, OnTicketScratchEnd);
    }

    public void SetAudio(TicketPosition position) => audios[(int)position].Enabled = FXController.Instance is { Enabled: true };

    public void OnTicketScratchEnd(TicketPosition position) => MuteTicketAudio();

    public void MuteTicketAudio() => Array.ForEach(audios, static audio => audio.Enabled = false);
}
