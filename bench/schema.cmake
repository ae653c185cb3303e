# bench_schema prints beside our figures those of Protocol Buffers.
find_package(Protobuf)
if(Protobuf_FOUND)
  add_custom_command(
    OUTPUT ${GENERATED}/bench/state.pb.cc ${GENERATED}/bench/state.pb.h
    COMMAND protobuf::protoc --cpp_out=${GENERATED}/bench -I${GENERATED}/bench state.proto
    DEPENDS ${GENERATED}/bench/state.proto)
  add_library(bench_state EXCLUDE_FROM_ALL STATIC ${GENERATED}/bench/state.pb.cc)
  target_include_directories(bench_state SYSTEM PUBLIC ${GENERATED}/bench)
  target_link_libraries(bench_state PUBLIC protobuf::libprotobuf)
  target_link_libraries(bench_schema PRIVATE bench_state)
  target_compile_definitions(bench_schema PRIVATE HAVE_PROTOBUF)
endif()
