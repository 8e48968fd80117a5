namespace Zivazo;

public static class TagMultiplierExtensions
{
    public enum MultiplierType
    {
        NoMultiplier = 0,
        Low = 1,
        High = 2,
    }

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

        /// <summary>The factor of the entry cost and of the prizes.</summary>
        public float value = 1;

        public float championshipPointsMultiplier = 1;
        public MultiplierType type;

        public override string ToString() =>
            $"value: {value}, championshipPointsMultiplier: {championshipPointsMultiplier}, type: {type}";
    }
}
