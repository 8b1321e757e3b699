#include "engine/render/frame_times.h"

#include <chrono>

#include "engine/core/per_run.h"
#include "engine/render/gl.h"

namespace engine {
namespace {

struct FrameHistory {
    bool isWanted = false;  // whether anybody has asked for the times
    std::chrono::steady_clock::time_point begin = std::chrono::steady_clock::now();
    std::vector<FrameTime> frames;
};
PerRun<FrameHistory> frameHistory;

// Absent if the graphics chip hasn't answered yet.
std::optional<double> MillisecondsOfQuery(GLuint query) {
    GLuint isThere = 0, nanoseconds = 0;
    gl::GetQueryObjectuiv(query, GL_QUERY_RESULT_AVAILABLE, &isThere);
    if (isThere) gl::GetQueryObjectuiv(query, GL_QUERY_RESULT, &nanoseconds);
    return nanoseconds > 0 ? std::optional(nanoseconds / 1e6) : std::nullopt;
}

}  // namespace

const std::vector<FrameTime>& FrameTimes::Latest() {
    frameHistory->isWanted = true;
    return frameHistory->frames;
}

void FrameTimes::BeginFrame() { frameHistory->begin = std::chrono::steady_clock::now(); }

void FrameTimes::Measure(void (*draw)()) {
    if (!frameHistory->isWanted) return draw();
    if (framesMeasured == 0) gl::GenQueries(static_cast<GLsizei>(queries.size()), queries.data());

    FrameTime time;
    const GLuint query = queries[framesMeasured % queries.size()];
    const bool wasAsked = framesMeasured >= queries.size();
    if (wasAsked) time.graphics = MillisecondsOfQuery(query);
    ++framesMeasured;
    gl::BeginQuery(GL_TIME_ELAPSED, query);
    draw();
    gl::EndQuery(GL_TIME_ELAPSED);
    const auto spent = std::chrono::steady_clock::now() - frameHistory->begin;
    time.processor = std::chrono::duration<double, std::milli>(spent).count();

    std::vector<FrameTime>& frames = frameHistory->frames;
    frames.insert(frames.begin(), time);
    if (frames.size() > kKept) frames.pop_back();
}

}  // namespace engine
