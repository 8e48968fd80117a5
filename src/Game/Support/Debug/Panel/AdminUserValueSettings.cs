/*
 * Turns typed amounts into server events for the developer's balances, and sends the grade through
 * a developer call of its own. Most setters go the same way: AmountIn parses the field or refuses
 * it with a message, then Send empties the field and passes the operation on. SetToken parses for
 * itself, because it works with a smaller number type. The outcome is told once the server has
 * answered.
 */
using System.Globalization;

namespace Harbinet.Support;

/// <summary>Changes the developer's own balances and grade. The server adds what is typed, and takes it for a negative number.</summary>
public sealed class AdminUserValueSettings : Component
{
    public InputField couponField = null!, tokenField = null!, coinField = null!, monthlyPointsField = null!, ingredientField = null!,
        gradeInputField = null!;
    public DropDown ingredientDropdown = null!;

    /// <summary>
    /// Both limits are inclusive and count for either sign.
    /// </summary>
    public long maxAddableToken = AdminOpsEventDataInput.Most;
    public long maxAddableCoins = AdminOpsEventDataInput.MostCoins;

    public void SetToken()
    {
        // A text beyond the range of int, such as 3000000000, is refused here as not valid, before
        // the limit is looked at.
        if (!int.TryParse(tokenField.Text, NumberStyles.Integer, CultureInfo.CurrentCulture, out var amount))
            Refuse(tokenField, "Entry is not valid!");
        else if (Math.Abs((long)amount) > maxAddableToken)
            Refuse(tokenField, $"Error: max token is +/- {maxAddableToken}");
        else
            Send(tokenField, "SetTokens", amount, "token");
    }

    public void SetCoins()
    {
        if (AmountIn(coinField) is not { } amount)
            return;
        if (MathF.Abs(amount) > maxAddableCoins)
            Refuse(coinField, $"Error: max coins is +/- {maxAddableCoins}");
        else
            Send(coinField, "SetCoins", amount, "coins");
    }

    public void SetMonthlyPoints()
    {
        // The pass progress is fetched through the callback, so after the server's success and not
        // already when sending.
        if (AmountIn(monthlyPointsField) is { } amount)
            Send(monthlyPointsField, "MonthlyPassPoints", amount, "points",
                then: static () => ServiceLocator.MonthlyPassDataGetter.ProgressUpdate());
    }

    public void SetCoupons()
    {
        if (AmountIn(couponField) is { } amount)
            Send(couponField, "Coupons", amount, "coupons");
    }

    /// <summary>The name stands after the icon.</summary>
    public void SetIngredients()
    {
        // The "is var" part always matches and merely names the last word. An option ending in "
        // flour" gives "flour", which serves as the event's type and in the message.
        if (AmountIn(ingredientField) is { } amount && ingredientDropdown.Text.Split(' ')[^1] is var name)
            Send(ingredientField, "Ingredient", amount, name, name);
    }

    public void SetGrade()
    {
        if (AmountIn(gradeInputField) is { } grade)
            SetGrade(grade).Forget();
    }

    public void SetAdventureMissionComplete()
    {
        // Checks for a developer itself, because it calls the Send overload that doesn't.
        if (Developers.IsOne)
            Send(new() { Operation = "CompleteAdventureMission" }, "Mission completed");
    }

    protected override void OnStart()
    {
        ingredientDropdown.Icons = ServiceLocator.FoodPalaceManager.Ingredients;
        // A config name like "a.b.flour" is cut to "flour". The name has to stay the last word of
        // the option, after a space, since SetIngredients reads it back from there.
        ingredientDropdown.SetOptions(ServiceLocator.MainConfig.fp_ingredients.Select(static config => config.ConfigName.Split('.')[^1])
            .Select(static name => $"{string.Format(Consts.ingredientFormat, name)} {name}"));
    }

    /// <summary>Nothing for a text that is no number, and for whoever is no developer.</summary>
    static long? AmountIn(InputField field)
    {
        // Returns without a message, whereas an unreadable number is refused with one.
        if (!Developers.IsOne)
            return null;
        // A leading sign and surrounding spaces are accepted, thousands separators are not: "-250"
        // gives -250, but "1,000" is refused.
        if (long.TryParse(field.Text, NumberStyles.Integer, CultureInfo.CurrentCulture, out var amount))
            return amount;
        Refuse(field, "Entry is not valid!");
        return null;
    }

    static void Refuse(InputField field, string reason)
    {
        field.Text = "";
        Developers.Tell(reason);
    }

    /// <summary>
    /// Empties the field before the answer arrives, so after an error the amount has to be typed
    /// again.
    /// </summary>
    void Send(InputField field, string operation, long amount, string what, string type = "", Action? then = null)
    {
        if (!Developers.IsOne)
            return;
        field.Text = "";
        Send(new() { Operation = operation, Type = type, Value = amount }, $"Successfully set {amount} {what}!", then);
    }

    /// <summary>
    /// Exactly one of the two outcomes is told, and "then" runs on success alone.
    /// </summary>
    void Send(AdminOpsEventDataInput request, string success, Action? then = null) =>
        ServerEventHandler.GetEvent<AdminOpsEventDataInput, AdminOpsEventDataOutput>(this)
            .Then(_ =>
            {
                Developers.Tell(success);
                then?.Invoke();
            })
            .Catch(static error => Developers.Tell(error.Message))
            .Send(request);

    async Task SetGrade(long grade)
    {
        gradeInputField.Text = "";
        // Clamped so that the cast can't wrap around: 3000000000 goes out as 2147483647.
        if (await Developers.Call(
            "Debug_SetLeagueByDeveloper", new LeagueRequest { league = (int)Math.Clamp(grade, int.MinValue, int.MaxValue) }))
            Developers.Tell($"Successfully set {grade} grade!");
    }
}
