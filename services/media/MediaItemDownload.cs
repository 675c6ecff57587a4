using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;

namespace Ostrel.Service.Media;

public delegate void MediaLoadedCompletionHandler<T>(string id, MediaItem<T> mediaItem) where T : MediaItemContent;

/// <summary>Finds out about one picture by its id: from the disk, where it was asked for before in this language, or from the server.</summary>
/// <remarks>Begins when it is made. Whoever asks hears nothing of a failure, which the log tells.</remarks>
public sealed class MediaItemDownload<T> where T : MediaItemContent
{
    private readonly string _id;
    private readonly MediaLoadedCompletionHandler<T> _completion;
    private readonly string _path;

    public MediaItemDownload(string id, IBaseServiceStates states, MediaLoadedCompletionHandler<T> completion)
    {
        if (typeof(T) != typeof(ImageContent))
            throw new NotSupportedException($"Load is not implemented for {typeof(T).Name}");
        (_id, _completion) = (id, completion);
        _path = Path.Combine(DataFolderPath, $"{CacheName.Of(id)}.{CacheName.Of(states.Language)}");
        if (File.Exists(_path) && Parse(Utils.ReadAllTextSafe(_path) is { } text ? JsonHelper.ParseToJsonTree(text) : null))
            return;
        QueryPool.Post(new("imageItem", MediaItemQueryDetails.ImageMediaDetails.ReplaceLineEndings("\n"), OnAnswer) { Tags = ["image"] },
            new JsonObject { ["id"] = id, ["langCode"] = states.Language }, states);
    }

    public static string DataFolderPath => Path.Combine(Paths.TemporaryCachePath, "MediaItems");

    private void OnAnswer(string? tag, QueryRequest.Status status, JsonNode? json)
    {
        // Only what could be read is kept, or it would be missing for good.
        if (status == QueryRequest.Status.Complete && json != null && Parse(json))
            Utils.WriteAllTextSafe(_path, Json.Serialize(json));
    }

    private bool Parse(JsonNode? json)
    {
        MediaItem<T> item;
        try
        {
            item = new(json);
        }
        catch (FormatException e)
        {
            Log.Error($"MediaItemDownload {_id}: {e.Message}");
            return false;
        }
        if (item.Content == null)
            return false;
        _completion(_id, item);
        return true;
    }
}
