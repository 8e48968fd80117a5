namespace Harbinet.Restaurant;

/// <summary>How much of an ingredient a pantry holds.</summary>
/// <param name="id">"currency.ingredient.…"</param>
public sealed record ServerData_Ingredient(string id = "", long amount = 0);
