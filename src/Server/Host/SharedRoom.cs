namespace Harbinet.Server.Host;

/// <summary>
/// Room that all lines share. Nobody waits for it or is refused: when it runs out, the line that holds the most loses one of its places. So
/// strangers who hold whatever they can get shut out nobody.
/// </summary>
/// <param name="most">What all may hold together.</param>
/// <param name="ofAnyLine">A line that holds no more loses nothing, whatever the others do.</param>
sealed class SharedRoom(long most, long ofAnyLine = 0)
{
    readonly Lock access = new();

    /// <summary>The lines that hold something.</summary>
    readonly Dictionary<string, Line> lines = [];

    /// <summary>
    /// Those that hold the least first. Of equal ones the latest, or newcomers would find no room among thousands that hold one place each.
    /// </summary>
    readonly SortedSet<Line> byHeld =
        new(Comparer<Line>.Create(static (one, other) => (one.Held, other.Number).CompareTo((other.Held, one.Number))));

    long held, came;

    /// <param name="line">Not a login: one person may have many.</param>
    /// <param name="lose">Ends what the place is for. It only gives the order, since everybody waits meanwhile.</param>
    /// <param name="basis">What it takes beside what it is told to hold.</param>
    public Place PlaceFor(string line, Action lose, int basis = 0) => new(this, line, lose, basis);

    void MakeRoom()
    {
        while (held > most && byHeld.Reverse().FirstOrDefault(static line => line.Losable.Count > 0) is { } line && line.Held > ofAnyLine)
            // The older half goes on, or of many slow ones none would ever be done. The newest get their chance beside what is left lying.
            line.Losable[line.Losable.Count / 2].Lose();
    }

    /// <summary>One message's, connection's or the like.</summary>
    public sealed class Place(SharedRoom room, string name, Action lose, int basis) : IDisposable
    {
        long size;

        /// <summary>The place takes so much from now on.</summary>
        public void Hold(int amount)
        {
            lock (room.access)
            {
                if (!room.lines.TryGetValue(name, out var line))
                    room.lines[name] = line = new(room.came++);
                if (size == 0)
                    line.Losable.Add(this);
                Resize(line, amount + basis);
                room.MakeRoom();
            }
        }

        /// <summary>It isn't lost any more, and counts until it is given up.</summary>
        public void Settle()
        {
            lock (room.access)
                if (size > 0)
                    room.lines[name].Losable.Remove(this);
        }

        /// <summary>Gives it up, once or more often.</summary>
        public void Dispose()
        {
            lock (room.access)
            {
                if (size == 0)
                    return;
                var line = room.lines[name];
                line.Losable.Remove(this);
                Resize(line, 0);
                if (line.Held == 0)
                    room.lines.Remove(name);
            }
        }

        internal void Lose()
        {
            lose();
            Dispose();
        }

        void Resize(Line line, long amount)
        {
            room.byHeld.Remove(line);
            line.Held += amount - size;
            if (line.Held > 0)
                room.byHeld.Add(line);
            room.held += amount - size;
            size = amount;
        }
    }

    sealed class Line(long number)
    {
        public long Number => number;

        public long Held { get; set; }

        /// <summary>The oldest first.</summary>
        public List<Place> Losable { get; } = [];
    }
}
