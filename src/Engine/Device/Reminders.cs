namespace Harbinet.Engine;

/// <summary>What the device shows of the game while another program has the keyboard.</summary>
/// <param name="Index">The number by which the reminder is taken back. Several may share one.</param>
/// <param name="Extras">Handed to the game when the player opens it by this reminder.</param>
public sealed record Reminder(int Index, DateTime Due, string Title, string Message, IReadOnlyDictionary<string, string> Extras);

/// <summary>
/// Keeps reminders until they are due and hands them to the system. It outlives a restart of the game, but not the program: after that
/// nobody could show them.
/// </summary>
public static class Reminders
{
    /// <summary>Nobody wants more of them on their return, and a server could send thousands a second.</summary>
    const int MostUnseen = 50;

    static readonly List<Reminder> Waiting = [];
    static readonly Queue<Reminder> Missed = [];
    static int unseen;

    /// <summary>The window has just lost the keyboard, which is when the game says what it would remind of.</summary>
    public static event Action? LeftFront;

    public static event Action? CameBack;

    /// <summary>Puts one on the screen; false when the system can't. The window sets it.</summary>
    public static Func<Reminder, bool> Show { get; set; } = static _ => false;

    /// <summary>Asks the player to allow them; false when the system has none.</summary>
    public static Func<bool> AskPermission { get; set; } = static () => false;

    /// <summary>The window has the keyboard, so that nothing needs to remind of it.</summary>
    public static bool IsInFront { get; private set; } = true;

    /// <summary>The extras of the reminder by which the game was opened last.</summary>
    public static IReadOnlyDictionary<string, string>? LaunchExtras { get; set; }

    public static IReadOnlyList<Reminder> Scheduled => Waiting;

    /// <summary>There is something that only the game itself can show, once the player is there.</summary>
    public static bool HasMissed => Missed.Count > 0;

    /// <summary>A reminder whose time has passed already is left out.</summary>
    public static void Schedule(Reminder reminder, DateTime now)
    {
        if (reminder.Due >= now)
            Waiting.Add(reminder);
    }

    public static void Clear(IReadOnlyCollection<int> indexes) => Waiting.RemoveAll(reminder => indexes.Contains(reminder.Index));

    /// <summary>It waits here for the game to show it, also over a restart.</summary>
    public static void Miss(Reminder reminder)
    {
        if (Missed.Count < MostUnseen)
            Missed.Enqueue(reminder);
    }

    public static Reminder TakeMissed() => Missed.Dequeue();

    public static void ForgetMissed() => Missed.Clear();

    /// <summary>Called in each frame, also while the window is hidden.</summary>
    public static void Turn(DateTime now)
    {
        for (var i = 0; i < Waiting.Count; i++)
        {
            if (Waiting[i].Due > now)
                continue;
            var due = Waiting[i];
            Waiting.RemoveAt(i--);
            if (IsInFront || ++unseen > MostUnseen || Show(due))
                continue;
            Miss(due);
            Application.Vibrate();
        }
    }

    public static void ChangeFront(bool isInFront)
    {
        if (isInFront == IsInFront)
            return;
        (IsInFront, unseen) = (isInFront, 0);
        (isInFront ? CameBack : LeftFront)?.Invoke();
    }
}
