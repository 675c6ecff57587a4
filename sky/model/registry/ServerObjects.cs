using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Search;

/// <summary>What a list needs of the server.</summary>
/// <param name="objectsIds">May be empty, which also counts as told.</param>
/// <param name="completion">Called once the server has answered; never after a failure.</param>
public sealed class ServerObjects(List<(SkyObjectType Type, int Id)> objectsIds, ServerObjectsCompletionHandler? completion = null)
{
    public List<(SkyObjectType Type, int Id)> ObjectsIds { get; } = objectsIds;
    public ServerObjectsCompletionHandler? Completion { get; } = completion;
}
