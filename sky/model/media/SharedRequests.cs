/*
 * Answers requests for pictures in two steps. Request first reports what Read finds in the store,
 * then either joins those already waiting for the same key or posts one query. Answer later takes
 * the waiting list, has Parse sort the reply by kind, merges it with the store through Write, and
 * calls the handlers. The waiting list is shared without a lock, so Request and Answer must run on
 * the same thread.
 */
using System.Text.Json.Nodes;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Service.Media;

namespace Ostrel.Sky.Media;

/// <summary>The pictures of objects, or of events: what is stored at once, and one request to the server for all who ask while it is on its way.</summary>
/// <typeparam name="TOwner">Whose pictures they are.</typeparam>
/// <typeparam name="TKey">How it is known to the server and the database.</typeparam>
/// <typeparam name="TType">Where a picture is shown.</typeparam>
internal sealed class SharedRequests<TOwner, TKey, TType> where TOwner : class where TKey : notnull where TType : struct, Enum
{
    /// <summary>
    /// Both are replaced before sending: NameMarker by the field name of one kind, TypesMarker in
    /// Query by all the fields together. Query must define the mediaItemFields fragment that the
    /// template uses.
    /// </summary>
    private const string TypesMarker = "RT_MediaItems", NameMarker = "RT_Name";
    private const string MediaItemsTemplate = NameMarker + " {\n      ...mediaItemFields\n    }";

    /// <summary>
    /// A key is in here exactly while its query is on the way; the list holds the first who asked
    /// as well as those who joined.
    /// </summary>
    private readonly Dictionary<TKey, List<(TOwner Owner, Completion? Completion, Missing? Missing)>> _waiting = [];

    public delegate void Completion(TOwner owner, TType type, MediaItem<ImageContent>[] media);
    public delegate void Missing(TType type);

    /// <summary>
    /// A query on its way keeps the array it started with, so assign a new array rather than change
    /// this one in place.
    /// </summary>
    public TType[] Types { get; set; } = [];
    public required string QueryName { get; init; }
    public required string Root { get; init; }

    /// <summary>With a marker where the types stand.</summary>
    public required string Query { get; init; }
    public required Func<TKey, JsonObject> Variables { get; init; }
    public required Func<TType, string> ServerName { get; init; }
    public required Func<TKey, string, Dictionary<TType, List<MediaItem<ImageContent>>>?> Read { get; init; }

    /// <summary>Answers whether anything has changed.</summary>
    public required Func<TKey, string, IReadOnlyDictionary<TType, List<MediaItem<ImageContent>>?>, bool> Write { get; init; }
    public required Func<string> Language { get; init; }
    /// <summary>
    /// Has to run the request's completion even on failure, with null for the JSON; otherwise the
    /// key stays in the waiting list and no further query is sent for it.
    /// </summary>
    public required Action<QueryRequest, JsonObject> Post { get; init; }

    /// <summary>
    /// Without an owner or a key, each kind is reported as missing from the store and no query
    /// follows, so noRemoteMediaFound is not called. The key is not read then and may be a default.
    /// </summary>
    public void Request(TOwner? owner, bool hasKey, TKey key, Completion? completion, Missing? noLocalMediaFound, Missing? noRemoteMediaFound)
    {
        var stored = owner == null || !hasKey ? null : Read(key, Language());
        foreach (var type in Types)
        {
            // An empty stored list counts as found and completes with an empty array. Without an
            // owner nothing was read, so owner is not null where completion is called.
            if (stored?.GetValueOrDefault(type) is { } media)
                completion?.Invoke(owner!, type, [.. media]);
            else
                noLocalMediaFound?.Invoke(type);
        }
        if (owner == null || !hasKey)
            return;
        // Those who join get the answer to the first request, in its kinds and its language.
        if (_waiting.TryGetValue(key, out var others))
        {
            others.Add((owner, completion, noRemoteMediaFound));
            return;
        }
        // Entered before Post, so that Answer finds the list even if the reply comes at once.
        _waiting.Add(key, [(owner, completion, noRemoteMediaFound)]);
        // Types and language are held here for Answer, which must read and write under the
        // language that was asked for even if the user changes it meanwhile.
        var types = Types;
        var language = Language();
        var fields = string.Join("\n    ", types.Select(type => MediaItemsTemplate.Replace(NameMarker, Field(type))));
        var variables = Variables(key);
        variables["langCode"] = language;
        Post(new(QueryName, Query.Replace(TypesMarker, fields), (_, _, json) => Answer(key, language, types, json)) { Tags = [Root] }, variables);
    }

    private string Field(TType type) => ServerName(type) + "MediaItems";

    private void Answer(TKey key, string language, TType[] types, JsonNode? json)
    {
        // Removed before any handler runs: a handler that asks again for this key then starts a
        // new query instead of adding to the list that is being walked.
        if (!_waiting.Remove(key, out var waiting))
            return;
        // No JSON means that the request failed: the store stays untouched and each kind is
        // reported as missing below.
        var (found, unread) = json == null ? ([], []) : Parse(json, types);
        if (json != null)
        {
            // A kind that was asked for but is absent from the reply is not added, so Write learns
            // that it is gone.
            var all = found.ToDictionary(static it => it.Key, static it => (List<MediaItem<ImageContent>>?)it.Value);
            // The database makes itself equal to what it gets: kinds of which this answer says nothing stay as they are.
            foreach (var (type, media) in Read(key, language) ?? [])
                if (unread.Contains(type) || !types.Contains(type))
                    all.TryAdd(type, media);
            // Without a change nobody is called, since Request has already handed out the stored
            // pictures. If just one kind changed, all kinds found are told again.
            if (Write(key, language, all))
                foreach (var type in types)
                    if (found.TryGetValue(type, out var media))
                        foreach (var (owner, completion, _) in waiting)
                            completion?.Invoke(owner, type, [.. media]);
        }
        // Covers kinds that could not be read as well, even if the store still has pictures of
        // them.
        foreach (var type in types)
            if (!found.ContainsKey(type))
                foreach (var (_, _, missing) in waiting)
                    missing?.Invoke(type);
    }

    /// <summary>
    /// A kind ends in Found, in Unread, or in neither if its field is absent or null. The caller
    /// treats these differently: an unread kind keeps its stored pictures.
    /// </summary>
    private (Dictionary<TType, List<MediaItem<ImageContent>>> Found, HashSet<TType> Unread) Parse(JsonNode json, TType[] types)
    {
        var (found, unread) = (new Dictionary<TType, List<MediaItem<ImageContent>>>(), new HashSet<TType>());
        foreach (var type in types)
        {
            if (json is not JsonObject members || members[Field(type)] is not { } node)
                continue;
            try
            {
                // The list is assigned only once each item has been read, so one bad picture drops
                // its whole kind, while the other kinds go on. AsArray throws
                // InvalidOperationException if the value is not an array.
                found[type] = [.. node.AsArray().Select(static item => Item(item))];
            }
            catch (Exception e) when (e is FormatException or InvalidOperationException)
            {
                Log.Error("SkyMediaProvider.Parse: " + e.Message);
                unread.Add(type);
            }
        }
        return (found, unread);

        static MediaItem<ImageContent> Item(JsonNode? node) =>
            new MediaItem<ImageContent>(node) is { Content: not null } item ? item : throw new FormatException("a picture without its content");
    }
}
