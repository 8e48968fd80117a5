namespace Harbinet.Tests.Economy;

public sealed class NoGainTests
{
    const int Grades = 7;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NoChainOfExchangesGainsAtAnyGrade(bool sellsForMoney) =>
        Assert.All(Enumerable.Range(0, Grades),
            grade => Assert.Empty(ChainAt(grade, server => server.Settings.allowTestPurchases = sellsForMoney)));

    /// <summary>Tokens for 70 coins each can be sold for 75.</summary>
    [Fact]
    public void AChainThatGainsIsFound() => Assert.Equal(["cheapTokens", "exchange3"], ChainAt(0, static server => server.Catalogue.Edit("store", static store =>
        store["purchasables"]!.AsArray().Add(System.Text.Json.Nodes.JsonNode.Parse("""
            { "id": "cheapTokens", "costs": [{ "id": "currency.coins", "amount": 700 }], "rewards": [{ "id": "currency.tokens", "amount": 10 }], "tags": ["OpenApp"] }
            """)))));

    static IReadOnlyList<string> ChainAt(int grade, Action<LocalServer> prepare)
    {
        using var server = new LocalServer(prepare);
        return server.Run(core => GainSearch.Find(new ExchangeBook(core, grade).All));
    }
}
