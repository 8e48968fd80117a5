/*
 * Describes a player as a record whose counters can be set by dotted name. GetWith fills in the
 * identity and leaves the counters at zero; With then splits a name at its dots and lets
 * WriteField look along that path for a property by reflection. A name without such a property
 * goes to the inherited list. The nested record structs supply the inner steps, so their property
 * names are part of the counter names.
 */
namespace Harbinet.Analytics.Events;

/// <summary>Who the player is and what they own.</summary>
public sealed record UserCtx(
    string id, DateTime join_ts, string sorvel_id, string name,
    string? club_id = null, string? club_league = null, string? club_role = null,
    long coin_boosters = 0, long coins = 0, UserCtx_CouponFactory coupon_factory = default, UserCtx_Coupons coupons = default, long hay = 0,
    string? highest_table_unlocked = null, UserCtx_Ingredient ingredient = default, bool is_developer = false, string? league = null,
    long monthly_tokens = 0, long no_ads_minutes = 0, UserCtx_Plinko plinko = default, long skipit = 0, string? social_name = null,
    long swords = 0, long table_unlock_points = 0, UserCtx_Tickets tickets = default, long tokens = 0)
    : CounterListContext<UserCtx>("5-x-x")
{
    /// <summary>The counters follow by name: <c>.With("coins", 10).With("tickets.low", 2)</c>.</summary>
    public static UserCtx GetWith(
        string id, DateTime join_ts, string sorvel_id, string name,
        string? club_id = null, string? club_league = null, string? club_role = null,
        string? highest_table_unlocked = null, bool is_developer = false, string? league = null, string? social_name = null) =>
        new(
            id, join_ts, sorvel_id, name, club_id, club_league, club_role, highest_table_unlocked: highest_table_unlocked,
            is_developer: is_developer, league: league, social_name: social_name);

    /// <summary>A counter that has a field of its own, at any depth, is written there; all others go to the list.</summary>
    public override UserCtx With(string name, long value) => WriteField(this, name.Split('.'), name, value) ? this : base.With(name, value);

    /// <summary>
    /// Takes one step of the path per call and returns false, with nothing written, when a step has
    /// no match. "tickets.low" with 2 finds tickets, recurses with "low" and sets 2 there;
    /// "ingredient.kiwi" fails at its second step and ends up in the list.
    /// </summary>
    static bool WriteField(object owner, string[] path, string name, long value)
    {
        if (Array.Find(FieldsOf(owner.GetType()), field => field.Name == path[0]) is not { } field)
            return false;
        var type = field.PropertyType;
        // The namespace tells nested records from long, bool and string; a nested record moved
        // elsewhere would no longer be entered.
        var isRecord = type.Namespace == typeof(UserCtx).Namespace;
        if (path.Length > 1)
        {
            // GetValue returns a boxed copy of the struct, so the inner write reaches the owner
            // only through the SetValue below.
            var inner = field.GetValue(owner);
            if (!isRecord || !WriteField(inner!, path[1..], name, value))
                return false;
            field.SetValue(owner, inner);
            return true;
        }

        // The path ends on a property that can't hold a counter, such as "tickets" or "league".
        // Throwing here keeps a counter of the same name out of the list.
        if (type != typeof(long))
        {
            var word = isRecord ? type.Name : type == typeof(bool) ? "bool" : "string";
            throw new ArgumentException($"property '{name}' is a {word}, can't assign long to it", nameof(name));
        }

        field.SetValue(owner, value);
        return true;
    }
}

/// <summary>
/// Takes two inner steps to reach a number, as in "coupon_factory.summer.fuse".
/// </summary>
public readonly record struct UserCtx_CouponFactory(UserCtx_CouponFactory_Summer summer);

public readonly record struct UserCtx_CouponFactory_Summer(long fuse, long gunpowder, long pyrotechnic_stars);

public readonly record struct UserCtx_Coupons(long seasonal);

public readonly record struct UserCtx_Ingredient(
    long apple, long avocado, long beans, long butter, long cake_dough, long cheese, long chicken, long chocolate, long eggs, long fish,
    long flour, long lemon, long lettuce, long mais, long meat, long milk, long oil, long onion, long pasta, long pepper, long potatoes,
    long rice, long salt, long spices, long strawberry, long sugar, long tomato, long vegetable, long yogurt);

public readonly record struct UserCtx_Plinko(long exp, long partial_play, long play);

public readonly record struct UserCtx_Tickets(long high, long low, long medium);
