/*
 * Asks for a category page by page through QueryPool and raises MediaCategoryUpdated with the
 * result. The films gathered so far aren't kept in a field: they travel as the argument filled
 * from Request to Receive and into the next Request. Only _pages is shared between the requests,
 * and it has a say in whether another page is fetched. The provider listens to the states from its
 * construction until Dispose.
 */
using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;

namespace Ostrel.Service.Media;

/// <summary>Fetches the films of a category: the first page, or all of them. In another language it asks anew by itself.</summary>
public sealed class MediaCategoryProvider : IDisposable
{
    private const string QueryName = "mediaCategory";
    private const int RequestCapacity = 20;

    private readonly IServiceStates _states;
    private readonly string _categoryId;
    private Pages _pages;

    public MediaCategoryProvider(IServiceStates states, string categoryId)
    {
        (_states, _categoryId) = (states, categoryId);
        // The event holds on to this object, so without Dispose it would go on sending a request
        // at each update.
        _states.StatesUpdated += FillFirst;
    }

    /// <summary>Once for each request that has succeeded.</summary>
    public event MediaCategoryUpdatedEventHandler? MediaCategoryUpdated;

    /// <summary>The first page.</summary>
    /// <param name="requestCapacity">Its length.</param>
    public void FillMediaCategory(int requestCapacity) => Request(requestCapacity, all: false, null);

    public void FillAllMediaCategory()
    {
        // The field outlives a run, so each full run starts it from its default value.
        _pages = default;
        Request(RequestCapacity, all: true, null);
    }

    public void Dispose() => _states.StatesUpdated -= FillFirst;

    /// <summary>
    /// Fetches one page of 20 even if all films were asked for before; listeners then get a new
    /// MediaCategory with that page alone.
    /// </summary>
    private void FillFirst() => FillMediaCategory(RequestCapacity);

    /// <summary>
    /// For the first page filled is null, and so is "after". The cursor is cloned because a
    /// JsonNode can have only one parent, and the category keeps its own. A request that doesn't
    /// complete raises no event, and it is logged only while there is a main server.
    /// </summary>
    private void Request(int capacity, bool all, MediaCategory? filled) =>
        QueryPool.Post(new(QueryName, QueryDetails.RequestScheme, (_, status, json) =>
        {
            if (status == QueryRequest.Status.Complete)
                Receive(json, capacity, all, filled);
            else if (_states.HasServer(RequestType.Main))
                Log.Error($"MediaCategoryProvider.RequestMediaCategory: {status}");
        }), new JsonObject { ["langCode"] = _states.Language, ["id"] = _categoryId, ["first"] = capacity, ["after"] = filled?.Cursor?.DeepClone() }, _states);

    /// <summary>
    /// Either asks for the next page or raises the event, so a full run reports once, at its end.
    /// With 45 films and pages of 20 the list grows to 20, 40 and 45; then 45 &lt; 45 is false and
    /// the listeners are called.
    /// </summary>
    private void Receive(JsonNode? json, int capacity, bool all, MediaCategory? filled)
    {
        bool hasMore;
        try
        {
            // Without a category yet, the left side is null and the right side builds one from
            // this page. Later pages go through Append, whose false, for an empty or unreadable
            // page, ends the run with what was gathered.
            hasMore = filled?.Append(json) ?? (filled = new(json)).MediaItemsList.Count > 0;
        }
        catch (FormatException e)
        {
            // Comes from a first page without an id: there is no category to hand over, so the
            // listeners aren't called.
            Log.Error($"MediaCategoryProvider.RequestMediaCategory: {e.Message}");
            return;
        }

        // An empty page has no cursor: the first one would come again.
        if (all && hasMore && filled.MediaItemsList.Count < filled.TotalCount && _pages.Turn(filled.Cursor?.ToJsonString()))
            Dispatcher.Add(() => Request(capacity, all, filled));
        else
            MediaCategoryUpdated?.Invoke(filled);
    }

    /// <summary>The text of the question.</summary>
    public static class QueryDetails
    {
        // The server knows this text by its hash: not a blank may change.
        public static readonly string RequestScheme = """
            query mediaCategory($langCode: LangCode, $id: MediaCategoryID!, $first: Int, $after: MediaItemCursor) {
              mediaCategory(id: $id) {
                id
                mediaItems(first: $first, after: $after) {
                  totalCount
                  edges {
                    cursor
                    node {
                      id
                      ... on Video {
                        content(langCode: $langCode) {
                          langCode
                          name
                          description
                          copyrights {
                            author
                            url
                          }
                          httpStreamPlaylist
                          sourceUrl
                          thumbnails {
                            ...mediaFile
                          }
                          videos {
                            ...mediaFile
                          }
                        }
                      }
                    }
                  }
                }
              }
            }
            MediaFileFragment
            """.ReplaceLineEndings("\n").Replace("MediaFileFragment", MediaFileQueryDetails.MediaFileFragmentDetails.ReplaceLineEndings("\n"));
    }
}
