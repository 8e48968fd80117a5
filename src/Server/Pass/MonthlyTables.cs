namespace Harbinet.Server.Pass;

static class MonthlyTables
{
    /// <summary>It costs stars beside its coins, and needs the monthly pass.</summary>
    public static bool IsMonthly(this TableConfig table) =>
        table.graphics.material.Equals("MonthlyPass", StringComparison.OrdinalIgnoreCase);
}
