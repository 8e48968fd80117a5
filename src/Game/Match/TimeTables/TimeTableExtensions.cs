namespace Zivazo;

public static class TimeTableExtensions
{
    extension(TimeTableWindow window)
    {
        public DateTime Start => window.start.ToDateTime();

        public DateTime End => window.end.ToDateTime();
    }

    public static bool IsPlayable(this TimeTableConfig table, DateTime now) => table.window.Start <= now && now < table.window.End;

    public static bool IsVisible(this TimeTableConfig table, DateTime now) =>
        table.hasVisibility ? now < table.window.End : table.IsPlayable(now);
}
