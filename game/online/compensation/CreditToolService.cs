/*
 * Looks up compensation credits and marks them as redeemed, without handing out currency itself.
 * An individual credit is a flag and a JSON text in the player's cloud save; a global one comes
 * from the remote config, while the ids already claimed are a list in the cloud save. The Get
 * methods find what is open, and the Redeem methods repeat that lookup, compare the result with
 * the caller's reward and then write the mark. Failed network calls are logged and turned into
 * null or false, so those answers can mean "could not tell" as well as "no".
 */
using System.Text.Json;

namespace Vessick.Networking;

/// <summary>Finds and redeems compensation; it never fails its callers. Whoever hears that a credit is redeemed pays it.</summary>
public interface ICreditToolService : IService
{
    Task<CreditToolReward?> GetAvailableIndividualReward();
    /// <summary>
    /// True only once the write has gone through. False is no proof of the opposite, since a write
    /// can arrive while its answer is lost; IsRedeemed settles that.
    /// </summary>
    Task<bool> RedeemIndividualReward(CreditToolReward rewardToRedeem);
    Task<CreditToolReward?> GetAvailableGlobalReward();
    Task<bool> RedeemGlobalReward(CreditToolReward rewardToRedeem);

    /// <summary>Whether the server surely counts it as paid.</summary>
    Task<bool> IsRedeemed(CreditType type, CreditToolReward reward);
}

/// <summary>Keeps nothing: the player's cloud save knows what waits and what was claimed, so that every machine of an account agrees.</summary>
public class CreditToolService : PassiveService, ICreditToolService
{
    /// <summary>
    /// These keys name data that is already stored for players, so a changed key would leave
    /// waiting credits and claimed ids unread.
    /// </summary>
    public const string IndividualRewardAvailableCSKey = "CT_Available";
    public const string IndividualRewardContentCSKey = "CT_Reward";
    public const string GlobalRewardRedeemedIdsCSKey = "CT_GlobalRewardRedeemedIds";
    /// <summary>
    /// Looked up in the remote config, unlike the three keys above, which belong to the player's
    /// cloud save.
    /// </summary>
    public const string GlobalRewardContentRCKey = "CT_GlobalRewardContent";

    private const string Me = "CreditToolService :: ";

    /// <summary>Does what an operator does for one player. The game finds it at the end of its next load.</summary>
    public static Task LeaveCredit(double amount, string currencyId) => NetworkInitializer.CloudSavesClient!.ForceSaveItemsAsync(new()
    {
        [IndividualRewardAvailableCSKey] = true,
        [IndividualRewardContentCSKey] = JsonSerializer.Serialize(new CreditToolReward
        {
            UseI2LocForPanelTitle = true,
            UseI2LocForPanelText = true,
            PanelTitle = "UIStatic/CreditTool/Title",
            PanelText = "UIStatic/CreditTool/Text",
            RewardValue = { [currencyId] = amount },
        }),
    });

    public async Task<CreditToolReward?> GetAvailableIndividualReward()
    {
        // Both keys come in one load, so that flag and content are judged together. Null here
        // means that the load failed, which is already logged.
        if (await Load("Error while checking for individual reward.", IndividualRewardAvailableCSKey, IndividualRewardContentCSKey) is not { } items)
            return null;
        var isAvailable = false;
        // A missing flag passes quietly and leaves isAvailable false. A stored "true" sets it, in
        // upper or lower case; a text such as "yes" is logged as an error and then counts as not
        // available.
        if (items.TryGetValue(IndividualRewardAvailableCSKey, out var flag) && !bool.TryParse(flag, out isAvailable))
            Log.Error($"{Me}Current user has an invalid value for the cloud save key {IndividualRewardAvailableCSKey}. Value is: {flag}");
        if (!isAvailable)
            Log.Info(Me + "GetAvailableIndividualReward was called but the reward available key is set to false.");
        else if (!items.TryGetValue(IndividualRewardContentCSKey, out var json))
            Log.Warning(Me + "Reward Available flag was true, but reward couldn't be loaded.");
        else
            return Read<CreditToolReward>(json, Log.Warning, "the individual reward object");
        return null;
    }

    public async Task<bool> RedeemIndividualReward(CreditToolReward rewardToRedeem)
    {
        // The reward is loaded again because the one on the player's screen may have been replaced
        // or redeemed elsewhere since. Only an equal one is redeemed, by setting the flag to
        // false; the content stays stored.
        if (await GetAvailableIndividualReward() is not { } reward)
            Log.Error(Me + "Deserialization of reward returned null. Redeem flow should be aborted.");
        else if (!reward.Equals(rewardToRedeem))
            Log.Warning(Me + "The provided reward and the loaded reward do not match. Redeem flow should be aborted.");
        else
            return await Save(IndividualRewardAvailableCSKey, false, "Couldn't mark the individual reward as unavailable.");
        return false;
    }

    /// <summary>
    /// The claimed ids come first: if they cannot be read, no reward is offered and the config is
    /// not asked.
    /// </summary>
    public async Task<CreditToolReward?> GetAvailableGlobalReward() =>
        await LoadRedeemedGlobalCreditIds() is { } claimed ? await GetAvailableGlobalRewardInternal(claimed) : null;

    public async Task<bool> RedeemGlobalReward(CreditToolReward rewardToRedeem)
    {
        // On success the whole list is written back with the loaded reward's id at its end: ["a"]
        // and reward "b" become ["a", "b"]. The id cannot be null there, because the lookup
        // rejects rewards without one.
        if (await LoadRedeemedGlobalCreditIds() is not { } claimed || await GetAvailableGlobalRewardInternal(claimed) is not { } reward)
            Log.Info(Me + "No available global reward was loaded. Redeem flow should be aborted.");
        else if (!reward.Equals(rewardToRedeem))
            Log.Warning(Me + "The provided global reward and the loaded global reward do not match. Redeem flow should be aborted.");
        else
            return await Save(GlobalRewardRedeemedIdsCSKey, (List<string>)[.. claimed, reward.Id!], "Couldn't mark the global reward as claimed for this user.");
        return false;
    }

    /// <summary>
    /// Answers true only on positive evidence, since the panel pays an open claim on the strength
    /// of it. A failed load, a missing flag or an unreadable one gives false.
    /// </summary>
    public async Task<bool> IsRedeemed(CreditType type, CreditToolReward reward)
    {
        if (type == CreditType.Global)
            return await LoadRedeemedGlobalCreditIds() is { } claimed && claimed.Contains((reward as GlobalCreditToolReward)?.Id!);
        return await Load("Error while checking what became of a claim.", IndividualRewardAvailableCSKey) is { } items
            && items.TryGetValue(IndividualRewardAvailableCSKey, out var flag) && bool.TryParse(flag, out var isAvailable) && !isAvailable;
    }

    /// <summary>None when they cannot be read: to take that for "none claimed" would pay again.</summary>
    private static async Task<List<string>?> LoadRedeemedGlobalCreditIds()
    {
        if (await Load("Error while checking for global reward ID redeemed by this user.", GlobalRewardRedeemedIdsCSKey) is not { } items)
            return null;
        // A missing key is the normal state of a player who has claimed nothing, so it yields an
        // empty list, which allows a claim. Unreadable JSON yields null, which blocks it.
        if (items.TryGetValue(GlobalRewardRedeemedIdsCSKey, out var json))
            return Read<List<string>>(json, Log.Error, "the player's redeemed IDs");
        Log.Info($"{Me}User has no value set for {GlobalRewardRedeemedIdsCSKey}.");
        return [];
    }

    private static async Task<GlobalCreditToolReward?> GetAvailableGlobalRewardInternal(List<string> claimed)
    {
        string json;
        try
        {
            var config = NetworkInitializer.RemoteConfigClient!;
            // The refresh must finish before the value is read, or an outdated reward could be
            // offered. If it throws, there is no reward this time, rather than one from old
            // values.
            await config.LoadRemoteConfig();
            json = config.GetConfigJson(GlobalRewardContentRCKey, "");
        }
        catch (Exception failure)
        {
            Log.Warning($"{Me}Error while refreshing config for global reward. Error: {failure.Message}");
            return null;
        }
        if (string.IsNullOrWhiteSpace(json) || Read<GlobalCreditToolReward>(json, Log.Warning, "the global reward object") is not { } reward)
            return null;
        // Without an id a claim could not be recorded, and the same reward could be claimed again
        // and again; without amounts there is nothing to pay.
        if (string.IsNullOrEmpty(reward.Id) || reward.RewardValue.Count == 0)
            Log.Warning(Me + "The global reward object deserialized properly but is invalid.");
        else if (claimed.Contains(reward.Id))
            Log.Info(Me + "This user has already claimed the available global reward.");
        else
            return reward;
        return null;
    }

    /// <summary>
    /// The caller picks how loud a parse failure is: an error for the claimed ids, a warning for
    /// reward texts. The JSON literal null gives null without a complaint.
    /// </summary>
    private static T? Read<T>(string json, Action<string> complain, string what) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(json);
        }
        catch (JsonException failure)
        {
            complain($"{Me}Unable to deserialize {what}. Exception: {failure.Message}");
            return null;
        }
    }

    private static async Task<Dictionary<string, string>?> Load(string complaint, params HashSet<string> keys)
    {
        try
        {
            // Awaited inside the try, because a task that was merely returned would throw in the
            // caller, past this catch.
            return await NetworkInitializer.CloudSavesClient!.LoadItemsByKeysAsync(keys);
        }
        catch (Exception failure)
        {
            Log.Warning($"{Me}{complaint} Error: {failure.Message}");
            return null;
        }
    }

    /// <summary>
    /// Replaces the value of one key. Callers that extend a value, such as the list of claimed ids,
    /// must pass it whole.
    /// </summary>
    private static async Task<bool> Save(string key, object value, string complaint)
    {
        try
        {
            await NetworkInitializer.CloudSavesClient!.ForceSaveItemsAsync(new() { [key] = value });
            return true;
        }
        catch (Exception failure)
        {
            Log.Error($"{Me}{complaint} Redeem flow should be aborted and retried. Exception: {failure.Message}");
            return false;
        }
    }
}
