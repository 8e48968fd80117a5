namespace Zivazo;

/// <summary>Raised stakes, and the tags that show them.</summary>
public static class TagMultiplierExtensions
{
    public enum MultiplierType
    {
        NoMultiplier = 0,
        Low = 1,
        High = 2,
    }

    public enum TagSize
    {
        Small = 0,
        Medium = 1,
        Large = 2,
    }

    public enum TagPosition
    {
        Left = 0,
        Right = 1,
        Top = 2,
    }

    public static readonly IReadOnlyDictionary<TagSize, Vector2> TagSizes = new Dictionary<TagSize, Vector2>
    {
        [TagSize.Small] = new(165),
        [TagSize.Medium] = new(200),
        [TagSize.Large] = new(240),
    };

    /// <summary>How far a player raised the stake of a match.</summary>
    public sealed class TableMultiplier
    {
        public TableMultiplier() { }

        public TableMultiplier(float value, float championshipPointsMultiplier, MultiplierType type)
        {
            this.value = value;
            this.championshipPointsMultiplier = championshipPointsMultiplier;
            this.type = type;
        }

        public TableMultiplier(TableMultiplierConfig config, int type)
            : this(config.value, config.championshipPointsMultiplier, (MultiplierType)type) { }

        /// <summary>The factor of the entry cost and of the prizes.</summary>
        public float value = 1;

        public float championshipPointsMultiplier = 1;
        public MultiplierType type;

        public bool IsRaised => type is MultiplierType.Low or MultiplierType.High;

        /// <summary>What a gain would have been at the plain stake.</summary>
        public long BaseOf(long gain) => (long)(gain / value);

        public override string ToString() =>
            $"value: {value}, championshipPointsMultiplier: {championshipPointsMultiplier}, type: {type}";
    }
}
