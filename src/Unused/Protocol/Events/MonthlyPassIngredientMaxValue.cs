namespace Harbinet.Events;

public sealed class MonthlyPassIngredientMaxValue;
