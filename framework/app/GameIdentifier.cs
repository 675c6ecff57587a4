namespace Ostrel;

/// <summary>By which a network of advertisers knows the program. It looks the name up by itself.</summary>
public static class GameIdentifier
{
    public static string GameId => Edition.Text("gameId");
}
