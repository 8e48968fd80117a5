namespace Harbinet.Competition;

/// <summary>What the race's rules say of this moment.</summary>
public static class HorseRaceConfigExtension
{
    extension(Serialization_HRConfig config)
    {
        public bool IsRaceStarted => ServiceLocator.NowProvider.UtcNow > config.startClamp.ToDateTime();

        /// <inheritdoc cref="Serialization_HRConfig.IngredientAt"/>
        public string IngredientForDay => config.IngredientAt(ServiceLocator.NowProvider.UtcNow);
    }
}
