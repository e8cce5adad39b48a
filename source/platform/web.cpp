/*
 * Posts a table as JSON with libcurl and reports only whether the server took it. Post blocks its
 * caller until the transfer ends or PATIENCE has run out. The text of the answer is thrown away by
 * Forget; only its status counts.
 */
#include "platform/web.h"

#include <curl/curl.h>
#include <nlohmann/json.hpp>

namespace Web {
	constexpr long PATIENCE = 4; // seconds

	// Nested tables are converted by recursion. Entries whose key isn't a string are left out, so
	// a table without named fields becomes {}.
	static nlohmann::json ToJson(const Table &value)
	{
		if(auto flag = value.AsFlag())
			return *flag;
		if(auto number = value.AsNumber())
			return *number;
		if(auto text = value.AsText())
			return *text;
		nlohmann::json object = nlohmann::json::object();
		for(const auto &[key, each] : value.Fields())
			if(const std::string *name = std::get_if<std::string>(&key))
				object[*name] = ToJson(each);
		return object;
	}

	// Curl stops the transfer unless the full size is returned, and without this function it would
	// print the answer.
	static std::size_t Forget(char *, std::size_t size, std::size_t count, void *) { return size * count; }

	bool Post(const std::string &address, const Table &fields)
	{
		if(address.empty())
			return false;
		// Runs once; if it fails, later calls send nothing either.
		static const bool ready = curl_global_init(CURL_GLOBAL_DEFAULT) == 0;
		CURL *request = ready ? curl_easy_init() : nullptr;
		if(!request)
			return false;
		// Bytes that aren't valid text would throw, so they are replaced.
		const std::string body = ToJson(fields).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
		curl_slist *headers = curl_slist_append(nullptr, "Content-Type: application/json");
		curl_easy_setopt(request, CURLOPT_URL, address.c_str());
		curl_easy_setopt(request, CURLOPT_PROTOCOLS_STR, "http,https");
		// Follows the address if it has moved, and sends everything again.
		curl_easy_setopt(request, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
		curl_easy_setopt(request, CURLOPT_FOLLOWLOCATION, 1L);
		curl_easy_setopt(request, CURLOPT_POSTREDIR, long(CURL_REDIR_POST_ALL));
		curl_easy_setopt(request, CURLOPT_MAXREDIRS, 5L);
		curl_easy_setopt(request, CURLOPT_HTTPHEADER, headers);
		curl_easy_setopt(request, CURLOPT_POSTFIELDSIZE, long(body.size()));
		// Curl doesn't copy the body, so `body` has to live until the request is done.
		curl_easy_setopt(request, CURLOPT_POSTFIELDS, body.c_str());
		curl_easy_setopt(request, CURLOPT_WRITEFUNCTION, Forget);
		curl_easy_setopt(request, CURLOPT_FAILONERROR, 1L);
		curl_easy_setopt(request, CURLOPT_NOSIGNAL, 1L);
		curl_easy_setopt(request, CURLOPT_TIMEOUT, PATIENCE);
		long answer = 0;
		// 204 / 100 is 2 and counts as accepted; 304 / 100 is 3 and doesn't.
		const bool taken = curl_easy_perform(request) == CURLE_OK
			&& curl_easy_getinfo(request, CURLINFO_RESPONSE_CODE, &answer) == CURLE_OK && answer / 100 == 2;
		curl_slist_free_all(headers);
		curl_easy_cleanup(request);
		return taken;
	}
}
