namespace Ostrel;

/// <summary>A menu as its file says. One that can't be read is reported, and is a menu without lists.</summary>
public sealed class JsonMenuDescription : IMenuDescription
{
    public JsonMenuDescription(string path)
    {
        DJson = Json.Deserialize(Utils.LoadTextFromStreamingAssets(path)) as Dictionary<string, object?>;
        if (DJson == null)
            Log.Error($"The menu {path} is missing or damaged");
    }

    public Dictionary<string, object?>? DJson { get; }
}
