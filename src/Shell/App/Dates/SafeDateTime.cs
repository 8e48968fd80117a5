using System.Collections;
using System.Globalization;
using Harbinet.Analytics.Events;
using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.FoundationEngine;

/// <summary>
/// A clock that doesn't follow when the player sets the device's. It asks a web page, or else the game's server, at the
/// start and after every pause, and keeps the difference, good to a tenth of a second.
/// </summary>
public sealed class SafeDateTime : Component, INowProvider
{
    public enum DateSourceType
    {
        /// <summary>Nobody was asked successfully yet: this is the device's own time.</summary>
        Client = 0,
        WebSite = 1,
        GamaSerin = 2,
    }

    /// <summary>Any page will do: only the date of the answer is read.</summary>
    public string webSite = WebPath.Health;

    /// <summary>Seconds that the page has for its answer.</summary>
    public double webTimeOut = 15;

    const int MostTries = 3;

    /// <summary>Half of it is how far off the clock may be.</summary>
    static readonly TimeSpan LeastDoubt = TimeSpan.FromSeconds(0.2);

    TimeSpan _dateDelta;
    bool _running;

    public DateSourceType SourceType { get; private set; }

    /// <summary>Whether the latest refresh succeeded.</summary>
    public bool Safe { get; private set; }

    public DateTime UtcNow => Time.UtcNow + _dateDelta;

    public DateTime LocalNow => UtcNow.ToLocalTime();

    protected override void OnStart() => StartRoutine(GetSafeDate());

    protected override void OnPause(bool paused)
    {
        if (!paused)
            StartRoutine(GetSafeDate());
    }

    IEnumerator GetSafeDate()
    {
        if (_running)
            yield break;
        _running = true;
        Safe = false;
        try
        {
            yield return GetDateFromWeb();
            if (!Safe)
                yield return GetDateFromServer();
            if (!Safe)
                ExceptionHandler.HandleException(new InvalidOperationException("Couldn't get safe date"));
            ServiceLocator.Analytics.SendEvent(LogIssue.GetWith($"type: {SourceType}, delta: {(int)_dateDelta.TotalSeconds}", "date_time"));
        }
        finally
        {
            // Also when the routine is stopped half-way: the next pause must be able to start another.
            _running = false;
        }
    }

    /// <summary>No server is trusted with a time that can't be. The game would reckon with it, and keep it for its other servers, too.</summary>
    void SetSafeDate(DateTime date, DateSourceType source)
    {
        if (date <= DateTimeInterval.SafeMinValue || date >= DateTimeInterval.SafeMaxValue)
            return;
        _dateDelta = date - Time.UtcNow;
        SourceType = source;
        Safe = true;
    }

    /// <summary>A slow answer leaves the time in doubt, so the page is asked again and the quickest answer counts.</summary>
    IEnumerator GetDateFromWeb()
    {
        var (doubt, isExact) = (TimeSpan.MaxValue, true);
        for (var tries = 0; tries < MostTries && isExact && doubt > LeastDoubt; tries++)
        {
            using var request = WebRequest.Get(webSite);
            request.TimeOut = webTimeOut;
            var asked = Time.UtcNow;
            yield return request.Send();
            try
            {
                var (exact, now) = (request.GetAnswerHeader(WebPath.ExactDateHeader), Time.UtcNow);
                isExact = exact is not null;
                var header = exact ?? request.GetAnswerHeader("DATE")
                    ?? throw new InvalidDataException($"{webSite} told no date. {request.Error}", request.Cause);
                var date = DateTime.Parse(
                    header, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal);
                // The page wrote its date at some moment since it was asked, and the standard header tells whole seconds only.
                var room = now - asked + (isExact ? TimeSpan.Zero : TimeSpan.FromSeconds(1));
                if (room >= doubt)
                    continue;
                doubt = room;
                SetSafeDate(date <= now && now <= date + room ? now : date + room / 2, DateSourceType.WebSite);
            }
            catch (Exception error)
            {
                ExceptionHandler.HandleException(error);
                yield break;
            }
        }
    }

    IEnumerator GetDateFromServer()
    {
        yield return new WaitUntil(() => ServiceLocator.Features.UserId is not null);
        var done = false;
        ServerEventHandler.GetEvent<GetSafeDateEventDataInput, GetSafeDateEventDataOutput>()
            .ShowBlackOverlay(false)
            .Then(answer =>
            {
                // What can't be read comes back as a date from before the game.
                SetSafeDate(DateTimeUtils.ParseStringToDate(answer.date, "O"), DateSourceType.GamaSerin);
                done = true;
            })
            .Catch(error =>
            {
                ExceptionHandler.HandleException(error);
                done = true;
            })
            .Send(new GetSafeDateEventDataInput());
        yield return new WaitUntil(() => done);
    }
}
