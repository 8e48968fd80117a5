using Harbinet.Events;

namespace Zivazo;

/// <summary>When a header shows that is meant for a part of every year.</summary>
public static class MonthlyPassHeaderExtension
{
    /// <summary>On the first and on the last moment of its part too.</summary>
    public static bool IsActive(this MonthlyPassTemporaryHeader header, DateTime date) =>
        ReplaceYearWithCurrent(DateTimeUtils.ParseStringToDate(header.windowStart, "O")) <= date
        && date <= ReplaceYearWithCurrent(DateTimeUtils.ParseStringToDate(header.windowEnd, "O"));

    /// <summary>The end of February in a year that has no 29th.</summary>
    public static DateTime ReplaceYearWithCurrent(DateTime date) => date.AddYears(ServiceLocator.NowProvider.UtcNow.Year - date.Year);
}
