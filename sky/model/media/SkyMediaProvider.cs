/*
 * Offers one service for the pictures of sky objects and of calendar events. Each side has its own
 * SharedRequests, which does the work; the constructor gives it the query, the field names, the
 * store, the language and the way to post. The RequestMedia methods only turn an object or event
 * into a key, convert the handlers and pass them on. The overloads for one kind wrap the
 * completion handler in a filter and go through the general ones. The kinds to ask for have to be
 * set before the first request.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Media;

/// <summary>Answers from the stored pictures, then asks the server once for each object or event and tells what has changed.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed class SkyMediaProvider : ISkyMediaProvider
{
    /// <summary>
    /// SharedRequests replaces RT_MediaItems with one field for each kind. The variable names must
    /// match those that the constructor fills in, and langCode, which SharedRequests adds.
    /// </summary>
    private const string SkyObjectQuery = """
        query getSkyObjectMediaItems($typename: SkyObjectTypename!, $id: SkyObjectID!, $langCode: LangCode) {
          skyObject(typename: $typename, id: $id) {
            id
            RT_MediaItems
          }
        }
        """ + ImageFragment;

    private const string CalendarEventQuery = """
        query getCalendarEventMediaItems($id: EventID!, $langCode: LangCode) {
          event(id: $id) {
            id
            RT_MediaItems
          }
        }
        """ + ImageFragment;

    /// <summary>
    /// The blank lines at the start are needed: the queries end without a line break, and this text
    /// is appended straight to their last brace. It uses $langCode, so each query that includes it
    /// has to declare that variable.
    /// </summary>
    private const string ImageFragment = """


        fragment mediaItemFields on Image {
          id
          content(langCode: $langCode) {
            langCode
            name
            description
            sourceUrl
            downloadUrl
            shareUrl
            copyrights {
              author
              url
            }
            thumbnails {
              fileName
              etag
              width
              height
              length
              contentType
            }
          }
        }
        """;

    /// <summary>
    /// Objects are known by type and number, events by their Id alone. Two instances with an equal
    /// key share one query, yet each handler gets back the instance it was given with.
    /// </summary>
    private readonly SharedRequests<SkyObject, (SkyObjectType Type, int Id), SkyObjectMediaType> _skyObjects;
    private readonly SharedRequests<CalendarEvent, string, CalendarEventMediaType> _events;

    public SkyMediaProvider() : this(ServiceInitializer.Instance<IBaseServiceStates>(), MediaDB.Instance, null) { }

    /// <param name="states">Knows the user's language.</param>
    /// <param name="db">Where pictures are stored.</param>
    /// <param name="post">Sends a request with its variables.</param>
    internal SkyMediaProvider(IBaseServiceStates? states, IMediaDB db, Action<QueryRequest, JsonObject>? post)
    {
        // Without service states nothing can be sent, so the request is completed through the
        // Dispatcher as a connection error without JSON. SharedRequests then frees the key and
        // reports each kind as missing.
        post ??= (request, variables) =>
        {
            if (states != null)
                QueryPool.Post(request, variables, states);
            else
                Dispatcher.Add(() => request.Completion?.Invoke(request.QueryName, QueryRequest.Status.ConnectionError, null));
        };
        // Asked anew for each request, so a change of language counts from the next one on.
        // Without states, or without a language in them, the active language of the texts is used.
        string Language() => states?.Language ?? Localization.ActiveLanguage;
        // Line endings are made \n because a raw string keeps those of the source, while
        // SharedRequests joins its fields with \n. A kind must have its name in the switch before
        // it is put into SkyObjectMediaTypes, as others throw. VisibleTonight, for example,
        // becomes vt and so the field vtMediaItems.
        _skyObjects = new()
        {
            QueryName = "getSkyObjectMediaItems",
            Root = "skyObject",
            Query = SkyObjectQuery.ReplaceLineEndings("\n"),
            Variables = static key => new() { ["typename"] = key.Type.ToString(), ["id"] = key.Id.ToString(CultureInfo.InvariantCulture) },
            ServerName = static type => type switch
            {
                SkyObjectMediaType.InfoCard => "infoCard",
                SkyObjectMediaType.Gallery => "gallery",
                SkyObjectMediaType.Banner => "banner",
                SkyObjectMediaType.Hint => "hint",
                SkyObjectMediaType.VisibleTonight => "vt",
                SkyObjectMediaType.Sky => "sky",
                _ => throw new ArgumentOutOfRangeException(nameof(type)),
            },
            Read = db.GetMedia,
            Write = db.UpdateMedia,
            Language = Language,
            Post = post,
        };
        // Built like the one for objects, but the key is the event's Id and goes to the server
        // unchanged. GetMedia and UpdateMedia are chosen here by the string key, above by the
        // pair.
        _events = new()
        {
            QueryName = "getCalendarEventMediaItems",
            Root = "event",
            Query = CalendarEventQuery.ReplaceLineEndings("\n"),
            Variables = static key => new() { ["id"] = key },
            ServerName = static type => type switch
            {
                CalendarEventMediaType.InfoCard => "infoCard",
                CalendarEventMediaType.Tavoro => "tavoro",
                CalendarEventMediaType.InfoGallery => "infoGallery",
                CalendarEventMediaType.Scheme => "scheme",
                CalendarEventMediaType.Hint => "hint",
                CalendarEventMediaType.VisibleTonight => "vt",
                CalendarEventMediaType.Map => "map",
                CalendarEventMediaType.MapOverlay => "mapOverlay",
                _ => throw new ArgumentOutOfRangeException(nameof(type)),
            },
            Read = db.GetMedia,
            Write = db.UpdateMedia,
            Language = Language,
            Post = post,
        };
    }

    /// <summary>
    /// Empty until set, and with no kinds a request calls none of its handlers. A new value counts
    /// for later requests only.
    /// </summary>
    public SkyObjectMediaType[] SkyObjectMediaTypes { get => _skyObjects.Types; set => _skyObjects.Types = value; }
    public CalendarEventMediaType[] CalendarEventMediaTypes { get => _events.Types; set => _events.Types = value; }

    /// <summary>
    /// The handlers are wrapped anew because delegates of the same shape but different type do not
    /// convert. Null has to stay null, as a delegate cannot be made from it. The default key for a
    /// missing object is never looked up.
    /// </summary>
    public void RequestMedia(SkyObject? skyObject, SkyObjectMediaCompletionHandler? completion,
        NoSkyObjectMediaFoundHandler? noLocalMediaFound, NoSkyObjectMediaFoundHandler? noRemoteMediaFound) =>
        _skyObjects.Request(skyObject, skyObject != null,
            skyObject == null ? default : (skyObject.Type, skyObject.Id), completion == null ? null : new(completion),
            noLocalMediaFound == null ? null : new(noLocalMediaFound), noRemoteMediaFound == null ? null : new(noRemoteMediaFound));

    /// <summary>
    /// Only the completion is filtered: the query still asks for all of SkyObjectMediaTypes. A
    /// mediaType that is not among them never completes. With Gallery and Hint set and Hint asked
    /// for, pictures of Gallery are fetched and stored but not handed over.
    /// </summary>
    public void RequestMedia(SkyObject? skyObject, SkyObjectMediaType mediaType,
        SkyObjectMediaCompletionHandler? completion, NoSkyObjectMediaFoundHandler? noLocalMediaFound,
        NoSkyObjectMediaFoundHandler? noRemoteMediaFound) =>
        RequestMedia(skyObject, completion == null ? null : (one, type, media) =>
        {
            if (type == mediaType)
                completion(one, type, media);
        }, noLocalMediaFound, noRemoteMediaFound);

    /// <summary>
    /// An event whose Id is null or empty is treated like no event: its kinds are reported as
    /// missing from the store and the server is not asked.
    /// </summary>
    public void RequestMedia(CalendarEvent? e, CalendarEventMediaCompletionHandler? completion, NoCalendarEventMediaFoundHandler? noLocalMediaFound,
        NoCalendarEventMediaFoundHandler? noRemoteMediaFound) =>
        _events.Request(e, !string.IsNullOrEmpty(e?.Id), e?.Id ?? "", completion == null ? null : new(completion),
            noLocalMediaFound == null ? null : new(noLocalMediaFound), noRemoteMediaFound == null ? null : new(noRemoteMediaFound));

    /// <summary>
    /// The filter is made only if there is a completion, so that a missing one stays null. It
    /// passes on the event it receives, which is the one given here.
    /// </summary>
    public void RequestMedia(CalendarEvent? e, CalendarEventMediaType mediaType,
        CalendarEventMediaCompletionHandler? completion, NoCalendarEventMediaFoundHandler? noLocalMediaFound,
        NoCalendarEventMediaFoundHandler? noRemoteMediaFound) =>
        RequestMedia(e, completion == null ? null : (one, type, media) =>
        {
            if (type == mediaType)
                completion(one, type, media);
        }, noLocalMediaFound, noRemoteMediaFound);
}
