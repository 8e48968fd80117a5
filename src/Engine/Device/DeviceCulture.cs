using System.Globalization;

namespace Harbinet.Engine;

/// <summary>How the device's system writes numbers and dates.</summary>
public static class DeviceCulture
{
    /// <summary>
    /// Takes it up for all threads, in a form in which data stay readable. As it comes, some systems count other years, so that a date that
    /// is sent or kept would be centuries away, and some put an invisible mark before a minus, with which no number is read again.
    /// </summary>
    public static void TakeUp()
    {
        var culture = (CultureInfo)CultureInfo.CurrentCulture.Clone();
        if (culture.Calendar is not GregorianCalendar
            && culture.OptionalCalendars.OfType<GregorianCalendar>().FirstOrDefault() is { } usual)
            culture.DateTimeFormat.Calendar = usual;
        culture.NumberFormat.NegativeSign = "-";
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = culture;
    }
}
