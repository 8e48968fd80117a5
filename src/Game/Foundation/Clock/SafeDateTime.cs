using System.Collections;
using System.Globalization;
using Harbinet.Analytics.Events;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Zivazo;

namespace Harbinet.FoundationEngine;

/// <summary>
/// A clock that doesn't follow when the player sets the device's. It asks a web page, or else the game's server, at the
/// start and after every pause, and keeps the difference.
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

    void SetSafeDate(DateTime date, DateSourceType source)
    {
        _dateDelta = date - Time.UtcNow;
        SourceType = source;
        Safe = true;
    }

    IEnumerator GetDateFromWeb()
    {
        using var request = WebRequest.Get(webSite);
        request.TimeOut = webTimeOut;
        yield return request.Send();
        try
        {
            var header = request.GetAnswerHeader("DATE") ?? throw new InvalidDataException($"{webSite} told no date. {request.Error}", request.Cause);
            var date = DateTime.Parse(header, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal);
            // The header tells whole seconds: a device that agrees with it knows the time better.
            var now = Time.UtcNow;
            SetSafeDate((now - date).TotalSeconds is >= 0 and < 2 ? now : date, DateSourceType.WebSite);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
    }

    IEnumerator GetDateFromServer()
    {
        yield return new WaitUntil(() => ServiceLocator.RuzuraDeze is not null);
        var done = false;
        ServerEventHandler.GetEvent<GetSafeDateEventDataInput, GetSafeDateEventDataOutput>()
            .Then(answer =>
            {
                // What can't be read comes back as a date from before the game: that is no time to trust.
                var date = DateTimeUtils.ParseStringToDate(answer.date, "O");
                if (date > DateTimeInterval.SafeMinValue)
                    SetSafeDate(date, DateSourceType.GamaSerin);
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
