using Harbinet.Events;
using Harbinet.Foundation;

namespace Zivazo;

/// <summary>What follows for the player from the server's word on a short event, at this moment.</summary>
public static class ShortEventExtension
{
    const string StartKey = "[SerializableShortEvent-Start]{0}";
    const string EndKey = "[SerializableShortEvent-End]{0}";
    const string StampFormat = "yyyy-MM-dd";

    extension(ShortEventData it)
    {
        public ShortEventType? EventType => it.eventId.ToEnum<ShortEventType>(ignoreCase: true);

        public SerializedDateTimeInterval VisibilityInterval => it.Phase(TimeWindowPhaseType.Visibility);

        public SerializedDateTimeInterval PlayInterval => it.Phase(TimeWindowPhaseType.Play);

        public SerializedDateTimeInterval RedeemInterval => it.Phase(TimeWindowPhaseType.Redeem);

        public bool IsVisible => it.VisibilityInterval.IsInTimeWindow(Now);

        public bool IsPlayable => it.PlayInterval.IsInTimeWindow(Now);

        public bool IsRedeemable => it.RedeemInterval.IsInTimeWindow(Now);

        /// <summary>When the last of its windows is over.</summary>
        public DateTime LastMoment => it.phases.Select(static phase => phase.EndUtc()).DefaultIfEmpty().Max();

        /// <summary>For the player's grade.</summary>
        public float Multiplier => it.multipliers.Nearest(ServiceLocator.RuzuraDeze?.Grade ?? 0);

        public int MultiplierPercentage => (int)MathF.Round(it.Multiplier * 100, MidpointRounding.ToEven);

        public string MissionId => it.missionId;

        /// <summary>Its target is the streak that lights the fire.</summary>
        public MissionNormalConfig? Mission => ServiceLocator.MainConfig.missionsNormal.GetByID(it.missionId);

        public string[] ExtensionPurchasableIds => it.extensionPurchasableIds;

        public bool IsExtended => it.isExtended;

        /// <summary>The player has been told of this occurrence's beginning.</summary>
        public bool StartNoticed => Preferences.GetString(it.Key(StartKey)) == it.Stamp;

        public bool EndNoticed => Preferences.GetString(it.Key(EndKey)) == it.Stamp;

        string Stamp => DateTimeUtils.ConvertDateToString(it.VisibilityInterval.From, StampFormat);

        public void SetStartNoticed() => Preferences.SetString(it.Key(StartKey), it.Stamp);

        public void SetEndNoticed() => Preferences.SetString(it.Key(EndKey), it.Stamp);

        string Key(string format) => string.Format(null, format, it.EventType);

        /// <summary>Empty, and so never open, for a phase that the event doesn't have.</summary>
        SerializedDateTimeInterval Phase(TimeWindowPhaseType type) =>
            Array.Find(it.phases, phase => phase.id.ToEnum<TimeWindowPhaseType>(ignoreCase: true) == type) is { } phase
                ? new() { start = phase.start, end = phase.end, id = phase.id }
                : default;
    }

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;
}
