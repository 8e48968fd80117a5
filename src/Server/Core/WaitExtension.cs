namespace Harbinet.Server;

static class WaitExtension
{
    /// <summary>The catalogue may have shortened the wait since it was begun.</summary>
    static readonly TimeSpan Leeway = TimeSpan.FromDays(1);

    /// <summary>
    /// The end of a wait. One that would last far longer than a whole one was begun while the clock ran ahead, and is over.
    /// </summary>
    public static DateTime JudgedAnew(this DateTime end, DateTime now, TimeSpan whole) => end > now + whole + Leeway ? now : end;
}
