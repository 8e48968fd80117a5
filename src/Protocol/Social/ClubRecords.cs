using Harbinet.Foundation;

namespace Harbinet.Social;

public sealed record ClubLogoData(int background, int shape, int symbol, int league);

public sealed class Club_Error
{
    [Stored("id")] public int Id { get; set; }
    [Stored("error")] public string Error { get; set; } = "";
}

public sealed class IngredientRequest
{
    [Stored("id")] public string Id { get; set; } = "";
    [Stored("user_id")] public string UserId { get; set; } = "";
    [Stored("ingredient_id")] public string IngredientId { get; set; } = "";
    [Stored("req_qty")] public int ReqQty { get; set; }
    [Stored("qty")] public int Qty { get; set; }
}

public sealed class ClubSearchItem
{
    [Stored("id")] public string Id { get; set; } = "";
    [Stored("name")] public string Name { get; set; } = "";
    [Stored("members")] public int Members { get; set; }
    [Stored("logo")] public ClubLogoData? Logo { get; set; }
    [Stored("description")] public string Description { get; set; } = "";
    [Stored("stars")] public int Stars { get; set; }
}

/// <summary>A club in the ranking by dishes.</summary>
public sealed class ClubLBDishesItem;

public sealed class ClubNotification;

/// <summary>A request for an ingredient, with what has been given.</summary>
public sealed class DonationData;
